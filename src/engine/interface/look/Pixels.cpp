#include "engine/interface/look/Pixels.h"

#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <stdexcept>

#include <jpeglib.h>
#include <png.h>

namespace ui {

namespace {
bool MakeRoom(Pixels& pixels, unsigned width, unsigned height) {
    if (width == 0 || height == 0 || width > Pixels::LONGEST_SIDE || height > Pixels::LONGEST_SIDE) return false;
    pixels.width = int(width);
    pixels.colors.resize(std::size_t(width) * height);
    return true;
}

/// The same PNG with only the chunks that decide what it shows. The library would also unpack its texts, of which some
/// KB can hold gigabytes.
std::string WithoutTexts(std::string_view bytes) {
    constexpr std::size_t SIGNATURE = 8, LENGTH = 4, NAME = 4, CHECKSUM = 4;
    std::string kept(bytes.substr(0, SIGNATURE));
    for (std::size_t at = SIGNATURE; at + LENGTH + NAME < bytes.size();) {
        std::size_t size = LENGTH + NAME + CHECKSUM;
        for (std::size_t i = 0; i < LENGTH; ++i) size += std::size_t(std::uint8_t(bytes[at + i])) << 8 * (3 - i);
        const std::string_view chunk = bytes.substr(at, size), name = chunk.substr(LENGTH, NAME);
        const bool isNeeded = name[0] >= 'A' && name[0] <= 'Z';
        if (isNeeded || name == "tRNS" || name == "gAMA") kept += chunk;
        at += size;
    }
    return kept;
}

bool DecodePng(std::string_view bytes, Pixels& pixels) {
    const std::string shown = WithoutTexts(bytes);
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&file, shown.data(), shown.size())) return false;
    file.format = PNG_FORMAT_RGBA;
    bool isRead = MakeRoom(pixels, file.width, file.height) &&
                  png_image_finish_read(&file, nullptr, pixels.colors.data(), 0, nullptr);
    png_image_free(&file);
    return isRead;
}

/// Each scan of a progressive picture passes over the whole of it, in a few bytes: without a limit, a file of some KB
/// would take minutes. Usual ones have ten.
void LimitScans(j_common_ptr common) {
    constexpr int MOST_SCANS = 32;
    if (reinterpret_cast<j_decompress_ptr>(common)->input_scan_number > MOST_SCANS) common->err->error_exit(common);
}

/// The library ends the program at a fault unless its handler jumps out, so nothing in here may have a destructor.
bool ReadJpeg(jpeg_decompress_struct& file, std::string_view bytes, Pixels& pixels) {
    std::jmp_buf failure;
    jpeg_progress_mgr progress{};
    progress.progress_monitor = LimitScans;
    file.client_data = &failure;
    file.err->error_exit = [](j_common_ptr common) {
        std::longjmp(*static_cast<std::jmp_buf*>(common->client_data), 1);
    };
    file.err->emit_message = [](j_common_ptr common, int level) {
        if (level < 0) common->err->error_exit(common);  // it only warns of damaged data
    };
    if (setjmp(failure)) return false;

    jpeg_create_decompress(&file);
    file.progress = &progress;
    jpeg_mem_src(&file, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&file, TRUE);
    if (!MakeRoom(pixels, file.image_width, file.image_height)) return false;
    file.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&file);
    while (file.output_scanline < file.output_height) {
        auto* row = reinterpret_cast<JSAMPLE*>(&pixels.colors[std::size_t(file.output_scanline) * file.output_width]);
        jpeg_read_scanlines(&file, &row, 1);
    }
    return true;
}

bool DecodeJpeg(std::string_view bytes, Pixels& pixels) {
    jpeg_error_mgr errors;
    jpeg_decompress_struct file{};
    file.err = jpeg_std_error(&errors);
    bool isRead = ReadJpeg(file, bytes, pixels);
    jpeg_destroy_decompress(&file);
    return isRead;
}

/// As in ReadJpeg, nothing in here may have a destructor.
bool WriteJpeg(jpeg_compress_struct& file, const Pixels& pixels, int quality, unsigned char*& bytes,
               unsigned long& size) {
    std::jmp_buf failure;
    file.client_data = &failure;
    file.err->error_exit = [](j_common_ptr common) {
        std::longjmp(*static_cast<std::jmp_buf*>(common->client_data), 1);
    };
    if (setjmp(failure)) return false;

    jpeg_create_compress(&file);
    jpeg_mem_dest(&file, &bytes, &size);
    file.image_width = unsigned(pixels.width);
    file.image_height = pixels.width > 0 ? unsigned(pixels.colors.size()) / file.image_width : 0;
    file.input_components = 4;
    file.in_color_space = JCS_EXT_RGBA;
    jpeg_set_defaults(&file);
    jpeg_set_quality(&file, quality, TRUE);
    jpeg_start_compress(&file, TRUE);
    while (file.next_scanline < file.image_height) {
        const std::uint32_t* colors = &pixels.colors[std::size_t(file.next_scanline) * file.image_width];
        auto* row = reinterpret_cast<JSAMPLE*>(const_cast<std::uint32_t*>(colors));
        jpeg_write_scanlines(&file, &row, 1);
    }
    jpeg_finish_compress(&file);
    return true;
}
}  // namespace

std::optional<Pixels> DecodePicture(std::string_view bytes) {
    Pixels pixels;
    bool isRead = bytes.starts_with("\xFF\xD8") ? DecodeJpeg(bytes, pixels) : DecodePng(bytes, pixels);
    return isRead ? std::optional(std::move(pixels)) : std::nullopt;
}

std::string EncodePng(const Pixels& pixels) {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    file.format = PNG_FORMAT_RGBA;
    file.width = unsigned(pixels.width);
    file.height = pixels.width > 0 ? unsigned(pixels.colors.size()) / file.width : 0;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(file);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&file, bytes.data(), &size, 0, pixels.colors.data(), 0, nullptr))
        throw std::runtime_error("The picture cannot be encoded");
    bytes.resize(size);
    return bytes;
}

std::string EncodeJpeg(const Pixels& pixels, int quality) {
    jpeg_error_mgr errors;
    jpeg_compress_struct file{};
    file.err = jpeg_std_error(&errors);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const bool isWritten = WriteJpeg(file, pixels, quality, bytes, size);
    jpeg_destroy_compress(&file);
    const std::unique_ptr<unsigned char, decltype(&std::free)> owner(bytes, std::free);
    if (!isWritten) throw std::runtime_error("The picture cannot be encoded");
    return {reinterpret_cast<const char*>(bytes), size};
}

}  // namespace ui
