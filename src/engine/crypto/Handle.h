#pragma once
#include <openssl/bio.h>

#include <memory>
#include <string_view>

/// Owners of OpenSSL's objects, for the source files that call the library.
namespace engine {

template <auto Free> struct Freeing {
    void operator()(auto* handle) const { Free(handle); }
};
template <class T, auto Free> using Handle = std::unique_ptr<T, Freeing<Free>>;
using MemoryStream = Handle<BIO, BIO_free>;

/// The text must outlive the stream.
inline MemoryStream ReadingFrom(std::string_view text) {
    return MemoryStream(BIO_new_mem_buf(text.data(), int(text.size())));
}

}  // namespace engine
