#include "game/features/hangar/wheel/disc/WheelOfFortune.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Clock.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/offers/pictures/SpriteCollection.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/wheel/disc/WheelSector.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"

COMPONENT(WheelOfFortune::WheelOfFortune, _wheelTransform, _sectorTemplate, _sectorsParent, _rim, _moneyCollection,
          _consumableCollection, _camouglageCollection, _decalCollection);

namespace WheelOfFortune {

namespace {

constexpr int WHEEL_RADIUS = 220;  // where the sectors' pictures stand
constexpr float WEDGE_RADIUS = 330;
constexpr float COINS_SCALE = 1.5f;  // the smallest pile of coins fills little of its picture
constexpr float FULL_CIRCLE = WheelOfFortunePresenter::FULL_CIRCLE_VALUE, GAP_DEGREES = 1;

std::string TextOf(std::string_view key) { return Localizer::Instance->GetText(key); }

std::string FirstLine(const std::string& text) { return text.substr(0, text.find('\n')); }

}  // namespace

void WheelOfFortune::Prepare() { _rim->SetImage(WheelSector::WedgeImage(_rim->Owner().Size().x / 2, FULL_CIRCLE)); }

void WheelOfFortune::Subscribe(WheelOfFortuneData& data) {
    _presenter = engine::MakeOwned<WheelOfFortunePresenter>();
    _presenter->SubscribeToChangeRotation(engine::On<&WheelOfFortune::OnRotationChanged>(this));
    if (data.GetSectorsInfo().Items().empty()) Novaru::Core::Analysis::Log::Error("Нет данных о секторах для рулетки");
    else InitSectors();
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::OnLanguageChangeMessage>().Subscribe(
        engine::On<&WheelOfFortune::OnLanguageChanged>(this));
}

void WheelOfFortune::InitSectors() {
    const std::vector<JsonPrefs>& descriptions = _presenter->GetSectorsInfo();
    const auto wedge = WheelSector::WedgeImage(WEDGE_RADIUS, FULL_CIRCLE / float(descriptions.size()) - GAP_DEGREES);
    for (const JsonPrefs& description : descriptions) {
        engine::SceneObject& view = _sectorTemplate->CopyTo(*_sectorsParent);
        view.SetActive(true);
        view.SetAngles({0, 0, -description.ValueInt("angle")});
        view.SetPosition(view.Rotation() * glm::vec3(0, WHEEL_RADIUS, 0));

        WheelSector& sector = *view.Get<WheelSector>();
        sector.SetShape(wedge, WEDGE_RADIUS, WHEEL_RADIUS);
        sector.SetBgColor(ParseColor(description.ValueString("backColor")));
        ParseItem(description, sector);
    }
}

void WheelOfFortune::OnLanguageChanged() {
    Guarded("OnLanguageChanged", [this] {
        const std::vector<JsonPrefs>& descriptions = _presenter->GetSectorsInfo();
        const auto sectors = _sectorsParent->GetAllBelow<WheelSector>(engine::Inactive::Too);
        for (std::size_t index = 0; index < sectors.size(); ++index) ParseItem(descriptions.at(index), *sectors[index]);
    });
}

ui::Color WheelOfFortune::ParseColor(std::string_view name) {
    if (name == "silver") return {0.35f, 0.53f, 0.7f};
    if (name == "gold") return {0.98f, 0.6f, 0.11f};
    if (name == "green") return {0.25f, 0.7f, 0.26f};
    if (name == "red") return {0.95f, 0.23f, 0.23f};
    return {1, 0, 1};
}

void WheelOfFortune::ParseItem(const JsonPrefs& description, WheelSector& sector) const {
    const std::string type = description.ValueString("type");
    const JsonPrefs reward(description.ValueObjectDict("value"));
    const int id = reward.ValueInt("id");
    if (type == "money") {
        const std::string currency = reward.ValueString("currency");
        sector.SetIcon(*_moneyCollection, currency + "_0");
        sector.GetIcon().Owner().SetScale({COINS_SCALE, COINS_SCALE, 1});
        sector.SetValueText(reward.ValueString("value"));
        sector.prizeName = TextOf(currency == "gold" ? "lblIncomeGold" : "lblIncomeSilver");
    } else if (type == "consumable") {
        const ConsumableInfo& consumable = _gameData->consumableInfos.at(id);
        sector.SetIcon(*_consumableCollection, consumable.GetIcon(false));
        sector.SetValueText(reward.ValueString("amount"));
        sector.prizeName = FirstLine(consumable.LocalizedDescription());
    } else if (type == "cam") {
        sector.SetIcon(*_camouglageCollection, id <= 9 ? fmt::format("00{0}", id) : fmt::format("0{0}", id));
        sector.SetValueText(Clock::GetTimerString(reward.ValueLong("lifetime")));
        if (const auto pattern = PatternPool::Find(id)) sector.prizeName = TextOf(pattern->Description());
    } else if (type == "decal") {
        const auto decal = DecalPool::Find(id);
        if (!decal) throw std::out_of_range(fmt::format("there is no decal {}", id));
        sector.SetIcon(*_decalCollection, decal->IdString());
        sector.SetValueText(Clock::GetTimerString(reward.ValueLong("lifetime")));
        sector.prizeName = TextOf(decal->Description());
    }
}

}  // namespace WheelOfFortune
