/*
 * Sorts an amount of gold or silver into one of five ranges, so that events carry a range and not
 * the exact sum.
 */
#include "game/features/analytics/GAEvent.h"

#include <fmt/format.h>

#include <stdexcept>

namespace GAEvent {

using Novaru::Core::Prices::Common::PriceCurrency;

Subject Converter::ToQuantitySubject(std::int64_t amount, PriceCurrency currency) {
    // The bounds are tested from the top down, so the first match wins: 25 gold gives From11To25,
    // and 26 gives MoreThan25. Zero and negative amounts land in the lowest range.
    switch (currency) {
        case PriceCurrency::Gold:
            if (amount > 25) return Subject::MoreThan25;
            if (amount > 10) return Subject::From11To25;
            if (amount > 5) return Subject::From6To10;
            return amount > 1 ? Subject::From2To5 : Subject::From0To1;
        case PriceCurrency::Silver:
            if (amount > 4000) return Subject::MoreThan4000;
            if (amount > 3000) return Subject::From3001To4000;
            if (amount > 2000) return Subject::From2001To3000;
            return amount > 1000 ? Subject::From1001To2000 : Subject::From0To1000;
    }
    throw std::out_of_range(fmt::format("currency: {}", int(currency)));
}

}  // namespace GAEvent
