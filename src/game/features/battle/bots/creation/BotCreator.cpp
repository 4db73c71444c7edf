/*
 * Puts a new bot into the battle, from the draw of his kind to his first respawn.
 * CreateBotForRoom() picks the kind, and CreateBot() then chooses a soldier, computes his
 * parameters, gives him an identity and instantiates the networked object with these data. In a
 * team battle the kind depends on the mean strength of the sides, with one drawn kind kept between
 * calls. The tutorial takes its own branch for kind, soldier, modules, name and lifetime.
 */
#include "game/features/battle/bots/creation/BotCreator.h"

#include "game/common/random/RandomTools.h"
#include "game/features/battle/bots/BotDispatcher.h"
#include "game/features/battle/bots/SoldierBotController.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/creation/BotEquipment.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RoomProperties.h"
#include "game/features/report/BattleServer.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/profile/BotVehicleUpgrades.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using namespace BotEquipment;

COMPONENT(BotCreator);

namespace {
/// A new bot waits here for his first respawn.
constexpr glm::vec3 PARKING_PLACE{10000, 0, 0};
constexpr double TUTORIAL_LIFETIME = 100000;
// With a botLifetime of 600, the removal time lies 540 to 600 after the creation, so bots made
// together need not leave together.
constexpr float LEAST_SHARE_OF_LIFETIME = .9f;

/// Less than an average bot's, so that a player who still learns has able comrades.
constexpr float PLAYER_STRENGTH = 1.4f;

/// The kills of a kind for each one of the weakest, in `./bench bots/Standings`.
float StrengthOf(BotBehaviours kind) {
    if (kind == BotBehaviours::Fighter) return 1.8f;
    return kind == BotBehaviours::Agressor ? 3 : 1;
}

/// The mean strength of each side.
std::array<float, 2> StrengthsOfSides() {
    std::array<float, 2> sums{}, counts{};
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!unit) continue;
        // A bot without a BotAI part is counted with the strength of a player.
        const auto* brain = unit->IsBot() ? unit->FindPart<Bots::BotAI>() : nullptr;
        const int side = unit->TeamId() == 0 ? 0 : 1;
        sums[side] += brain ? StrengthOf(brain->thisBotDifficult) : PLAYER_STRENGTH;
        ++counts[side];
    }
    // The divisor is at least 1, so an empty side has strength 0 instead of 0 / 0. A side with one
    // player and one Fighter has (1.4 + 1.8) / 2 = 1.6.
    return {sums[0] / std::max(counts[0], 1.f), sums[1] / std::max(counts[1], 1.f)};
}
}  // namespace

SoldierBotController& BotCreator::CreateBotForRoom() {
    if (_profileInfo->IsBattleTutorial()) return CreateBot(BotBehaviours::Tutorial, false);
    const TankData* player = BattleController::MyData();
    const bool isTeamMode = BattleController::Instance->IsTeamMode();
    // Without data of his own player, the bot gets random equipment, as he does for a player who
    // is no newbie.
    return CreateBot(isTeamMode ? SelectBotTypeForTeam() : SelectRandomBotType(), !(player && player->newbie));
}

/// Of two drawn kinds, the weaker side gets the better one. The other waits for the next bot.
BotBehaviours BotCreator::SelectBotTypeForTeam() {
    // These data serve only to ask which side he would join; GiveIdentity() asks again with the
    // data of the real bot.
    TankData bot;
    bot.playerId = BotDispatcher::NextBotId();
    const int side = _matchMaker->GetTeamForNewPlayer(bot, {}) == 0 ? 0 : 1;
    const std::array<float, 2> strengths = StrengthsOfSides();
    const BotBehaviours waiting = _waitingKind ? *_waitingKind : SelectRandomBotType();
    // The list form of minmax returns copies, so both names stay valid after the temporary list is
    // gone.
    const auto [weaker, better] = std::ranges::minmax({waiting, SelectRandomBotType()}, {}, StrengthOf);
    // Equal strengths count as weaker. If his side has 1.4 against 1.8 and the kinds are Target
    // and Fighter, the Fighter comes now and the Target waits, so the next call draws only one new
    // kind.
    const bool getsBetter = strengths[side] <= strengths[1 - side];
    _waitingKind = getsBetter ? weaker : better;
    return getsBetter ? better : weaker;
}

BotBehaviours BotCreator::SelectRandomBotType() const {
    std::vector<BotBehaviours> kinds;
    std::vector<int> weights;
    for (const auto& [kind, weight] : _matchMaker->BotTypeChances()) {
        // Both lists are filled in the same order, so a kind and its weight share an index.
        kinds.push_back(kind);
        weights.push_back(weight);
    }
    return MiscToolsCommon::GetRandomFromSeveral(weights, kinds).front();
}

SoldierBotController& BotCreator::CreateBot(BotBehaviours kind, bool randomEquipment) {
    const std::shared_ptr<VehicleInfo> vehicle = ChooseVehicle();
    TankData data = Equip(vehicle, kind, randomEquipment);
    // Equip() returns new data, so the identity has to be filled in after it and before the data
    // go into the object.
    GiveIdentity(data);

    const std::string path =
        fmt::format("{0}/{1}/{2:02}", GameManager::CurrentResourcesFolder(), "BattleVehicles/BotVehicles", vehicle->id);
    const auto object = _objects->InstantiateRoomObject(path, PARKING_PLACE, {1, 0, 0, 0},
                                                        {realtime::Custom{data}, int(kind), DrawRemovalTime()});
    if (!object) throw std::runtime_error(fmt::format("no bot can be made of {}", path));
    SoldierBotController& bot = *engine::Ref<SoldierBotController>(object->Get<SoldierBotController>());
    // The object already exists at this point, so it is destroyed before the throw; otherwise a
    // refused bot would stay behind at the parking place.
    if (!bot.HasJoined() || bot.OwnLayer() == 0) {
        _objects->DestroyObject(*bot.NetworkView());
        throw std::runtime_error(fmt::format("the battle has refused bot {}", data.playerId));
    }
    object->SetName(fmt::format("{0}_{1}_{2} (bot)", "tank", data.playerId, engine::NameOf(kind)));
    // Until now he stands at PARKING_PLACE; the respawn brings him to a spawn point.
    bot.MakeRespawn(false, true, true);
    return bot;
}

std::shared_ptr<VehicleInfo> BotCreator::ChooseVehicle() const {
    // If the catalogue lacks the tutorial soldier, one is drawn as for other battles.
    if (_profileInfo->IsBattleTutorial())
        if (auto vehicle = ShopItemPool<VehicleInfo>::Find(GameData::TUTORIAL_VEHICLE_ID)) return vehicle;
    const int roomLevel = RoomProperties::Count(_client->CurrentRoom()->CustomProperties(), RoomProperties::LEVEL);
    return DrawVehicle(ShopItemPool<VehicleInfo>::Known(), roomLevel);
}

TankData BotCreator::Equip(const std::shared_ptr<VehicleInfo>& info, BotBehaviours kind, bool randomEquipment) const {
    using enum UserVehicle::ModuleType;
    const auto upgrades = std::make_shared<BotVehicleUpgrades>(*info);
    const auto vehicle = _userVehicleFactory->Create(info);
    vehicle->SetUp(upgrades);

    ParameterTable parameters = BaseParameters(*info);
    if (!_profileInfo->IsBattleTutorial())
        for (const auto module : {Cannon, Tracks, Reloader, Engine, Armor})
            GiveModuleForBot(*vehicle, parameters, module, kind);
    if (randomEquipment) {
        upgrades->SetDecalId(GiveBodykitIdForBot(ShopItemPool<Decal>::Known(), GetAveragePlayerLevel()));
        upgrades->SetCamouflageId(GiveBodykitIdForBot(ShopItemPool<Pattern>::Known(), GetAveragePlayerLevel()));
    }
    // Both effects work on a table that already holds the module gains. The data are taken from it
    // only afterwards, or they would lack the effects.
    vehicle->ApplyBodykitEffect(parameters, ShopItemPool<Decal>::Find(upgrades->DecalId()).get());
    vehicle->ApplyBodykitEffect(parameters, ShopItemPool<Pattern>::Find(upgrades->CamouflageId()).get());

    TankData data;
    data.UpdateTankData(parameters, *upgrades);
    return data;
}

void BotCreator::GiveIdentity(TankData& bot) {
    bot.playerLevel = GetAveragePlayerLevel();
    bot.playerId = BotDispatcher::NextBotId();
    bot.profileId = -bot.playerId;
    // The matchmaker is handed the data with level and ids already set, so those lines come first.
    bot.teamId = _matchMaker->GetTeamForNewPlayer(bot, {});
    bot.hideMyFlag = BattleController::Instance->IsTeamMode();
    const BotName name = DrawName();
    bot.playerName = name.Name;
    bot.country = name.Country;
}

/// A player can become master before the game server has sent him any names.
BotName BotCreator::DrawName() {
    if (_profileInfo->IsBattleTutorial()) {
        // The names are made once and kept, so successive tutorial bots draw from the same object.
        if (!_tutorialBotNames) _tutorialBotNames = BotNames::GetDummyNames();
        return _tutorialBotNames->GetName(true);
    }
    if (_battleServer->botNames) return _battleServer->botNames->GetName(true);
    return BotNames(std::vector<BotName>()).GetName(true);
}

// The result is a point on the client's clock, not a duration.
double BotCreator::DrawRemovalTime() const {
    if (_profileInfo->IsBattleTutorial()) return _client->Time() + TUTORIAL_LIFETIME;
    return _client->Time() +
           _gameData->bots.botLifetime * engine::Random::Current().Range(LEAST_SHARE_OF_LIFETIME, 1.f);
}

// Bots and null units are left out. Levels 3, 4 and 6 give 13 / 3 = 4.33, which is rounded to 4.
int BotCreator::GetAveragePlayerLevel() const {
    double levels = 0;
    int players = 0;
    for (const auto& [playerId, unit] : *BattleController::allVehicles) {
        if (!unit || unit->IsBot()) continue;
        levels += unit->Data().playerLevel;
        ++players;
    }
    return players == 0 ? _profileInfo->Level() : engine::RoundToInt(levels / players);
}
