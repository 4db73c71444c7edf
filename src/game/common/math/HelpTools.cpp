/*
 * Adjusts input values, clamps angles, shortens labels and formats colours and names.
 * GetScreenRelPos depends on the shared native size, so SaveNativeResolution has to run first;
 * until then its result is zero. ApplySensitivity builds on the approximate power of PowerA, and
 * ClampAngle on the shortest turn from DeltaAngle.
 */
#include "game/common/math/HelpTools.h"

#include <bit>

#include "engine/graphics/Screen.h"
#include "engine/interface/Interface.h"
#include "engine/interface/TextMesh.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "game/common/scene/MiscToolsCommon.h"

using Novaru::Core::Analysis::Log;

namespace {

engine::PerRun<glm::ivec2> nativeSize{{0, 0}};

/// The shortest turn from one angle to the other, from -180 to 180.
float DeltaAngle(float from, float to) {
    const float difference = to - from;
    // Rounding down brings negative differences into 0 to 360 as well: from 350 to -20 the
    // difference is -370, which becomes 350 and then a turn of -10.
    const float turn = engine::Clamp(difference - std::floor(difference / 360) * 360, 0, 360);
    return turn > 180 ? turn - 360 : turn;
}

}  // namespace

int HelpTools::NativeWidth() { return nativeSize->x; }

int HelpTools::NativeHeight() { return nativeSize->y; }

void HelpTools::SaveNativeResolution() { *nativeSize = glm::ivec2(ui::Interface::NATIVE_SIZE); }

glm::vec2 HelpTools::GetScreenRelPos(const glm::vec2& pixels) {
    return pixels * (glm::vec2(*nativeSize) / glm::vec2(engine::Screen::Current().Size()));
}

float HelpTools::ApplySensitivity(float value, float sensitivity) {
    if (Approximately(sensitivity, 0.5f)) return value;
    // The bend grows from 0 at a sensitivity of 0.5 to 1 at either end. At 0.25 it is 0.5, so a
    // value of 0.5 becomes 0.25 + 0.0625 = 0.3125.
    const float bend = std::abs(1 - 2 * sensitivity);
    if (sensitivity < 0.5f) return (1 - bend) * value + bend * value * value * value;

    // PowerA works on the bits of its argument, where a minus sign would distort the result, so
    // the root is taken of the amount and the sign is restored afterwards.
    const float amount = std::abs(value);
    const float sharpened = (1 - bend) * amount + bend * float(PowerA(amount, 1.f / 3));
    return value >= 0 ? sharpened : -sharpened;
}

double HelpTools::PowerA(double a, double b) {
    // The bits of a double, read as an integer, are roughly proportional to its logarithm, offset by this constant.
    constexpr std::uint64_t BITS_OF_ONE = 0x3FEF127F00000000;
    // Scaling this logarithm by b and adding the offset back gives the bits of the power. It is
    // signed because small values of a lie below the offset.
    const auto logarithm = std::int64_t(std::bit_cast<std::uint64_t>(a) - BITS_OF_ONE);
    return std::bit_cast<double>(engine::ToInt<std::int64_t>(double(logarithm) * b + double(BITS_OF_ONE)));
}

float HelpTools::ClampAngle(float value, float min, float max) {
    // The lower limit is tested first, so an angle far outside on the opposite side goes to it:
    // 200 with limits -20 and 20 gives -20.
    if (DeltaAngle(value, min) > 0) return min;
    return DeltaAngle(value, max) < 0 ? max : value;
}

float HelpTools::SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis) {
    return MiscToolsCommon::AngleSigned(from, to, axis);
}

void HelpTools::ClampLabelText(ui::TextMesh* label, float width) {
    if (!label) {
        Log::Error("ClampLabelText. lbl is NULL!");
        return;
    }
    std::string_view text = label->Text();
    // Measures again after each removed character, and ends with an empty text if even one letter
    // is too wide.
    for (std::size_t letters = engine::ToCharacters(text).size(); letters > 0 && label->Measure(text).x > width;)
        text = engine::FirstCharacters(text, --letters);
    if (text != label->Text()) label->SetText(std::string(text));
}

std::string HelpTools::ToColorCodeString(const ui::Color& color, std::string_view prefix) {
    const auto digits = [](float channel) {
        // Two padded digits per channel keep the code at a fixed length, provided that the
        // channels lie between 0 and 1.
        return fmt::format("{:02X}", std::uint32_t(engine::ToInt(channel * 255)));
    };
    return engine::Format("{0}{1}{2}{3}{4}", prefix, digits(color.r), digits(color.g), digits(color.b),
                          digits(color.a));
}

std::string HelpTools::MakeFirstLetterBigAndSmallAnother(std::string_view text) {
    const engine::Culture invariant;
    return invariant.ToUpperFirst(invariant.ToLower(text));
}

std::string HelpTools::GetSceneObjectPath(const engine::SceneObject& object) {
    return MiscToolsCommon::GetSceneObjectPath(object);
}

void HelpTools::LogUnknownEnumValue(std::string_view text, std::string_view type) {
    DT::LogError("Can't parse value {0} to enum of type {1}", text, type);
}
