/*
 * Writes a price for display, with the currency's word after the number but the dollar sign before
 * it.
 */
#include "game/common/identity/SocialTypes.h"

std::string SocialPrice::PriceString() const {
    using enum Novaru::Social::SocialCurrency;
    switch (Currency) {
        case Mailik: return fmt::format("{} мэйликов", Value);
        case Ok: return fmt::format("{} ОК", Value);
        case Vote: return fmt::format("{} голосов", Value);
        case Dollar: break;
    }
    return fmt::format("${}", Value);
}
