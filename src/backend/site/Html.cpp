#include "backend/site/Html.h"

namespace backend {

std::string Html::Safe(std::string_view text) {
    constexpr std::string_view SPECIAL = "&<>\"'";
    std::string escaped;
    for (const char character : text) {
        if (SPECIAL.contains(character)) escaped += fmt::format("&#{};", int(character));
        else escaped += character;
    }
    return escaped;
}

}  // namespace backend
