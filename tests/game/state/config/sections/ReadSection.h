#pragma once
#include "game/common/data/JsonPrefs.h"

/// Lets a section read options that are written out in the test.
bool Take(auto& section, std::string_view options) {
    JsonPrefs prefs(engine::Json::Parse(options));
    return section.TakePrefs(prefs);
}

/// A new section that has read them.
template <class Section> Section Read(std::string_view options) {
    Section section;
    Take(section, options);
    return section;
}
