#pragma once
#include "engine/Engine.h"
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::Engine {

/// Logs that the options lack a section that the game needs. Returns false, the result of a failed read.
bool ReportMissingSection(std::string_view key, bool isForRelease = true);

/// One section of the options. It reads its own part of the JSON tree.
class GameDataItem {
public:
    virtual ~GameDataItem() = default;

    const std::string& ParsingKey() const { return _parsingKey; }
    /// Whether a load has read this section.
    bool IsSet() const { return _isSet; }

    /// Reads the section from a reader positioned at "options". False if a mandatory one is missing. Throws if
    /// malformed.
    virtual bool TakePrefs(JsonPrefs&) { return true; }
    /// Reads the section on the main thread, so that it may spread its work over frames.
    virtual engine::Task<bool> TryTakePrefs_Async(JsonPrefs options);

    /// Removes what this section has read and later ones must not see.
    virtual void DropRead(JsonPrefs&) const {}

    /// A copy for a worker to fill; null for a section that only the main thread can read.
    virtual std::shared_ptr<GameDataItem> MakeDraft() const { return nullptr; }
    virtual void Adopt(GameDataItem&&) {}

protected:
    explicit GameDataItem(std::string parsingKey = {}) : _parsingKey(std::move(parsingKey)) {}
    GameDataItem(const GameDataItem&) = default;
    GameDataItem& operator=(const GameDataItem&) = default;

    void SetIsSet(bool isSet) { _isSet = isSet; }
    bool ReportMissing(bool isForRelease = true) const { return ReportMissingSection(_parsingKey, isForRelease); }

private:
    std::string _parsingKey;
    bool _isSet = false;
};

/// The base of a section that is a plain value and implements only TakePrefs. A load fills a copy and then assigns it,
/// so a half-read section is never visible.
template <class Section> class GameDataItemOf : public GameDataItem {
public:
    std::shared_ptr<GameDataItem> MakeDraft() const override {
        return std::make_shared<Section>(static_cast<const Section&>(*this));
    }
    void Adopt(GameDataItem&& draft) override { static_cast<Section&>(*this) = static_cast<Section&&>(draft); }

protected:
    using GameDataItem::GameDataItem;
};

}  // namespace Novaru::Core::Engine
