/*
 * Reads the hold settings of weapons from a text resource and looks them up by weapon id. Instance
 * loads the file once and shares the result; the constructor goes through the rows and hands those
 * of weapons to ReadItem, which fills the fields by name. Later changes are made in memory and are
 * not written back to the file.
 */
#include "game/features/soldier/WeaponHoldSettings.h"

#include "engine/text/Strings.h"

using namespace engine;
using Item = WeaponHoldSettings::SettingsItem;

// These names are also the keys in the file, so renaming a field changes the format. The id is not
// among them, as it stands without a key.
RECORD(Item, LeftPositionDelta, LeftAngleDelta, RightPositionDelta, RightAngleDelta, WeaponScale, WeapoTypePos,
       WeapoTypeAngle, useCustomScale, UseWeaponType, Usefixtype);

namespace {
constexpr auto FILE_NAME = "resources/WeaponSettings.txt";
}

bool Item::operator==(const Item& other) const {
    // A new vector field must be added here, or the comparison ignores it.
    constexpr std::array VECTORS{&Item::LeftPositionDelta, &Item::LeftAngleDelta, &Item::RightPositionDelta,
                                 &Item::RightAngleDelta,   &Item::WeaponScale,    &Item::WeapoTypePos,
                                 &Item::WeapoTypeAngle};
    return weaponId == other.weaponId &&
           std::ranges::all_of(VECTORS, [&](auto vector) { return AreEqual(this->*vector, other.*vector); });
}

std::shared_ptr<WeaponHoldSettings> WeaponHoldSettings::Instance() {
    static PerRun<std::shared_ptr<WeaponHoldSettings>> instance;
    // After a failed load this stays empty, so the next call tries again and logs again.
    if (*instance) return *instance;
    if (const auto text = Resources::Current().Read(FILE_NAME)) *instance = std::make_shared<WeaponHoldSettings>(*text);
    else LogError("WeaponHoldSettings not found in Resources!");
    return *instance;
}

WeaponHoldSettings::WeaponHoldSettings(std::string_view text) {
    ForEachRow(FILE_NAME, text, [this](const Words& words) {
        if (words.size() == 2 && words[0] == "GlobalWeaponScale") _globalWeaponScale = ReadWord<glm::vec3>(words[1]);
        else if (words.size() >= 2 && words[0] == "weapon") _items.push_back(ReadItem(words));
        else throw std::runtime_error("cannot read the row");
    });
}

Item WeaponHoldSettings::ReadItem(const Words& words) {
    Item item{.weaponId = ReadWord<int>(words[1])};
    const auto& fields = FieldsOf<Item>();
    // The first two words are "weapon" and the id, so a row of just "weapon 12" gives item 12 with
    // its default values.
    for (std::string_view word : words | std::views::drop(2)) {
        const Words sides = Split(word, '=');
        // A word without exactly one "=" is treated like an unknown name, and both end in the
        // exception below.
        const auto field =
            sides.size() == 2 ? std::ranges::find(fields, sides[0], &RecordList::Field::name) : fields.end();
        if (field == fields.end() || !field->type->read(field->of(&item), sides[1]))
            throw std::runtime_error(fmt::format("cannot read \"{}\"", word));
    }
    return item;
}

// The pointer leads into `_items`, which grows only in the constructor, so it holds as long as the
// settings do.
const Item* WeaponHoldSettings::GetSettingItem(int weaponId) const {
    const auto found = std::ranges::find(_items, weaponId, &Item::weaponId);
    return found == _items.end() ? nullptr : &*found;
}

void WeaponHoldSettings::ApplyPositionAndAngle(int weaponId, const SceneObject& left, const SceneObject& right) {
    const auto item = std::ranges::find(_items, weaponId, &Item::weaponId);
    if (item == _items.end()) ThrowMissing(fmt::format("hold settings of weapon {}", weaponId));
    item->LeftPositionDelta = left.Position();
    item->LeftAngleDelta = left.Angles();
    item->RightPositionDelta = right.Position();
    item->RightAngleDelta = right.Angles();
}
