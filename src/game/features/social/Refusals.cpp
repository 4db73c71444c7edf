#include "game/features/social/Refusals.h"

#include <algorithm>

#include "game/ui/messagebox/Inform.h"

using namespace Novaru::MessageBox;

void Refusals::Tell(const Novaru::Core::Network::NetworkError& error, std::initializer_list<Reason> reasons) {
    const auto* reason = std::ranges::find(reasons, error.ServerError(), &Reason::code);
    const std::string_view general = error.IsServerError() ? "lblRequestRefused" : "lblRequestUnanswered";
    Inform(reason == reasons.end() ? general : reason->key);
}
