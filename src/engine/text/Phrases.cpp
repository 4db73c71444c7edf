#include "engine/text/Phrases.h"

#include <unicode/brkiter.h>

#include <memory>
#include <stdexcept>

namespace engine {

static std::unique_ptr<icu::BreakIterator> MakePhraseIterator() {
    UErrorCode status = U_ZERO_ERROR;
    std::unique_ptr<icu::BreakIterator> made(
        icu::BreakIterator::createLineInstance(icu::Locale("ja@lw=phrase"), status));
    if (U_FAILURE(status)) throw std::runtime_error(std::string("Japanese words are missing: ") + u_errorName(status));
    return made;
}

std::vector<bool> PhraseStarts(std::u32string_view text) {
    thread_local const std::unique_ptr<icu::BreakIterator> PHRASES = MakePhraseIterator();
    icu::UnicodeString units;
    std::vector<int> places;  // of the characters among the units, of which some take two
    for (const char32_t character : text) {
        places.push_back(units.length());
        units.append(UChar32(character));
    }
    PHRASES->setText(units);
    std::vector<bool> starts;
    starts.reserve(places.size());
    for (const int place : places) starts.push_back(PHRASES->isBoundary(place));
    return starts;
}

}  // namespace engine
