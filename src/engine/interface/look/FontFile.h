#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

struct FT_FaceRec_;
struct FT_LibraryRec_;
struct hb_font_t;

namespace ui {

/// A font that is installed on this machine. All numbers are for letters of size 1.
class FontFile {
public:
    /// "Roboto Condensed", "Bold Italic". One that is missing is logged once, and the closest one stands in.
    static const FontFile& Named(const std::string& family, const std::string& style);
    static FT_LibraryRec_* Library();

    FontFile(const std::string& family, const std::string& style);

    FT_FaceRec_* Face() const { return _face; }
    /// 0 if it has no such letter.
    std::uint32_t IndexOf(char32_t letter) const;
    float Advance(std::uint32_t index) const;
    /// By how much the second letter moves when it follows the first.
    float Kerning(char32_t first, char32_t second) const;

private:
    float Shape(char32_t first, char32_t second) const;

    FT_FaceRec_* _face = nullptr;  // the library's
    std::shared_ptr<hb_font_t> _shaper;
    mutable std::unordered_map<std::uint64_t, float> _kernings;
};

}  // namespace ui
