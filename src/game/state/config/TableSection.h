#pragma once
#include "game/common/prices/Price.h"
#include "game/state/config/GameDataItem.h"
#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

/// A key of a section, and the member that it fills. Without the key the member gets the fallback.
template <class Section, class T> struct Option {
    const char* key;
    T Section::* member;
    std::type_identity_t<T> fallback{};

    void Read(const JsonPrefs& from, Section& to) const { to.*member = ValueOf(from, key, fallback); }

    static T ValueOf(const JsonPrefs& from, std::string_view key, const T& fallback) {
        if constexpr (std::same_as<T, bool>) return from.ValueBool(key, fallback);
        else if constexpr (std::same_as<T, int>) return from.ValueInt(key, fallback);
        else if constexpr (std::same_as<T, std::int64_t>) return from.ValueLong(key, fallback);
        else if constexpr (std::same_as<T, float>) return from.ValueFloat(key, fallback);
        else if constexpr (std::same_as<T, std::string>) return from.ValueString(key, fallback);
        else if constexpr (std::same_as<T, std::optional<Prices::Common::Price>>) return from.ValuePrice(key);
        else if constexpr (std::same_as<T, engine::Json>) return from.ValueObjectDict(key);
        else if constexpr (std::same_as<T, std::vector<std::string>>) return GetTexts(from, key);
        else if constexpr (std::same_as<T, std::map<std::string, std::string>>) return GetTextsByName(from, key);
        else if constexpr (std::same_as<T, std::set<std::string>>) {
            const auto texts = GetValues<std::string>(from, key);
            return {texts.begin(), texts.end()};
        } else return GetListOfTypeOrEmpty<typename T::value_type>(from, key);
    }
};

/// Like Option, but without the key the member keeps its current value.
template <class Section, class T> struct KeptOption {
    const char* key;
    T Section::* member;

    void Read(const JsonPrefs& from, Section& to) const {
        if (from.Contains(key)) to.*member = Option<Section, T>::ValueOf(from, key, to.*member);
    }
};

/// Makes a record of its own from the section below the key. Without the key the record stays as it is.
template <class Section, class Record> struct RecordOption {
    const char* key;
    std::optional<Record> Section::* member;

    void Read(const JsonPrefs& from, Section& to) const {
        if (const auto record = FindSection(from, key)) (to.*member).emplace(*record);
    }
};

/// The base of a section that only assigns keys to members, as its static `Table` lists them:
///     static auto Table() { return std::tuple{Option{"region", &PhotonSettingsGroup::Region}}; }
template <class Section> class TableSection : public GameDataItemOf<Section> {
public:
    bool TakePrefs(JsonPrefs& options) override {
        const auto from = FindSection(options, this->ParsingKey());
        return from ? ReadTable(*from) : OnMissing();
    }

protected:
    using GameDataItemOf<Section>::GameDataItemOf;

    bool ReadTable(const JsonPrefs& from) {
        std::apply([&](const auto&... option) { (option.Read(from, static_cast<Section&>(*this)), ...); },
                   Section::Table());
        this->SetIsSet(true);
        return true;
    }

    /// The options lack the section. False fails the load.
    virtual bool OnMissing() { return true; }
};

}  // namespace Novaru::Core::Engine
