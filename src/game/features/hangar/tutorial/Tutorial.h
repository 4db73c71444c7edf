#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/features/hangar/tutorial/TutorialParts.h"
#include "game/features/hangar/tutorial/TutorialSettigns.h"
#include "game/features/sound/VoiceEventKey.h"
#include "game/state/profile/ProfileEnums.h"

class ProfileInfo;

/// The hangar's pages on which tutorial steps show.
NAMED_ENUM(TutorialPages, int, EnterName, MainMenu, Armory, PatternShop, VehicleShopWindow)

/// One prompt of the hangar's tutorial. It belongs to a tutorial and a page, builds its parts once, and shows them
/// while both are the current ones.
class Tutorial : public engine::Component {
public:
    /// The index of the tutorial whose purchase was made last in this run.
    static inline engine::PerRun<int> RecentlyFinishedTutorialIndex;

    /// Whether the step is due now. Overrides may also update the static values that other steps read, such as
    /// `NeededPatternCellId`.
    virtual bool IsActive();
    bool IsShown() const { return _holder->Wrapper().IsActive(); }
    void SetParams(TutorialPages page, Tutorials index);

protected:
    using CamAnchors = TutorialHolder::CamAnchors;
    /// The hangar's elements that are hidden while a step is shown.
    enum class Hides {
        Nothing = 0,
        Scores = 1,
        RightPanel = 2,
        ScoresAndRightPanel = 3,
        UnitName = 4,
        ScoresAndUnitName = 5
    };

    void OnWake() override;
    void OnStart() override { DelayedInit(); }

    virtual void DoMessageBrokerSubscriptions();
    /// Builds the parts, once.
    virtual void Init();
    virtual void InstantiateTutorialParts() = 0;
    void Refresh();
    virtual Hides HiddenElements() const { return Hides::Nothing; }
    /// The voice line that is played when the step is first shown.
    virtual std::optional<VoiceEventKey> Voice() const { return std::nullopt; }
    /// Marks the current tutorial as accomplished, if it is this step's, and removes its steps.
    void CloseTutorial();
    /// Marks the tutorial of this purchase as accomplished, and saves that.
    void Accomplish(Tutorials purchase);

    virtual void ProfileInfoLoadedFromServerMessageHandler() { Refresh(); }
    virtual void CamouflageBoughtMessageHandler() { Accomplish(Tutorials::buyCamouflage); }
    void ModuleReceivedMessageHandler() { Accomplish(Tutorials::vehicleUpgrade); }
    void UnitBoughtMessageHandler() { Accomplish(Tutorials::buyVehicle); }

    template <class Message, auto Handler = &Tutorial::Refresh, class Self> void Subscribe(this Self& self) {
        self._messageBrokerGlobal->template Receive<Message>().Subscribe(engine::On<Handler>(&self));
    }

    bool IsPageActive() const;
    /// Whether this step's purchase has just been made, and its page is open.
    bool IsJustFinished() const { return *RecentlyFinishedTutorialIndex == int(_index) && IsPageActive(); }

    // ---- the parts
    engine::SceneObject& AddCharacter();
    /// The guide with a message. Heights count from the anchor on which he hangs.
    void AddGuide(const std::string& messageKey);
    void AddMessage(engine::SceneObject& character, const std::string& key, float x, float height);
    /// The step shows only while this button is switched on.
    void AddButtonArrow(engine::SceneObject& button);
    void AddBuyButtonArrow(engine::SceneObject& button, float yCorrection = 0);
    void AddBackArrow();
    void AddArrowLeftOf(engine::SceneObject& button);
    /// Moves the step's one cell arrow to the cell; without a cell there is no arrow.
    void PlaceCellArrow(engine::SceneObject* cell);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<TutorialSettigns> _tutorialSettigns;
    bool _isInitialized = false;

private:
    engine::Routine DelayedInit();
    engine::Routine SayWhenUndisturbed(VoiceEventKey voice);
    void AskToMakeWay(bool isShown);
    engine::SceneObject& AddArrow(engine::SceneObject& button, CamAnchors anchor, const glm::vec2& offset, float angle,
                                  const std::string& name);
    engine::SceneObject& AddArrowAbove(engine::SceneObject& button);

    Tutorials _index{};
    TutorialPages _page{};
    engine::Ref<TutorialHolder> _holder;
    engine::Ref<engine::SceneObject> _button, _cellArrow;
    engine::Routine _speaking;
    bool _didPlayVoice = false;
};
