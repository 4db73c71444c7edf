#pragma once

#include <typeindex>

#include "engine/Engine.h"

/// Asks the interface's elements of some types to take a state.
struct ChangeElementStateRequestInfo {
    bool ForMe(std::type_index type) const { return recipients.contains(type); }

    engine::Ref<engine::Object> sender;
    std::set<std::type_index> recipients;
    int state = 0;
};
