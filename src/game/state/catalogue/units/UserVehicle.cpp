/*
 * Keeps a unit's upgrades, its calculated parameters and the look of its model together. SetUp
 * must come first: it stores the upgrade record, calculates the parameters and, when given a
 * hangar object, follows the hangar's clock for an awaited module and for owned patterns and
 * decals. The tick handlers apply what has come due and end their subscription once nothing is
 * left to wait for. The parameter queries build a fresh table from base values instead of changing
 * the stored result.
 */
#include "game/state/catalogue/units/UserVehicle.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/IBodykitPainter.h"
#include "game/state/catalogue/units/IModuleReceiver.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorEx.h"
#include "game/state/project/IHangar.h"

using namespace Novaru::Core::Crews;
using namespace Novaru::Core::UnitsData::Common;
using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Core::UPC::UnitParameterCalculatorEx::ExForEachModuleGain;
using Novaru::Core::UPC::UnitParameterCalculatorEx::ExGetParameterValue;

namespace {

// The parameters whose base values are copied into a fresh table, and the only ones that a pattern
// or decal changes there.
constexpr std::array BODYKIT_PARAMETERS{UnitParameter::Damage,   UnitParameter::RocketDamage, UnitParameter::Armor,
                                        UnitParameter::Speed,    UnitParameter::RoF,          UnitParameter::IRCMRoF,
                                        UnitParameter::Magazine, UnitParameter::ReloadTime};
constexpr GameTimeStamp NEVER{std::numeric_limits<float>::max()};

/// Follows the hangar's clock while there is something to wait for.
void FollowTicks(engine::Subscription& ticks, const engine::Callback<double>& listener, bool isWaiting) {
    // The old subscription ends first, so a repeated SetUp does not listen twice, and a unit with
    // nothing to wait for stops listening.
    ticks.End();
    if (isWaiting) ticks = IHangar::OnTimerTick->Add(listener);
}

void ApplyInstalledCrew(ParameterTable& table) {
    // Without a current shop selection there is no crew, and the table stays as it is.
    const auto crew = IShopSelection::Current ? IShopSelection::Current->GetInstalledCrew() : std::nullopt;
    if (crew) CrewsExtensions::ApplyCrew(table, *crew->Info, CrewsExtensions::GetActualLevel(crew->Upgrades));
}

}  // namespace

UserVehicle& UserVehicle::SetUp(std::shared_ptr<VehicleUpgrades> upgrades) {
    // A null record becomes a new one for this unit's id, so _upgrades is set from here on.
    _upgrades = upgrades ? std::move(upgrades) : std::make_shared<VehicleUpgrades>(_info->id);
    _parameters = _calculator->NewCalculation()
                      .FillBaseParameters(*_info)
                      .FillModuleGains(*_info, *_upgrades)
                      .FillPatternGains(_upgrades->CamouflageId())
                      .FillDecalGains(_upgrades->DecalId())
                      .Calculate();
    return *this;
}

UserVehicle& UserVehicle::SetUp(::HangarVehicle& hangarVehicle, std::shared_ptr<VehicleUpgrades> upgrades) {
    HangarVehicle = &hangarVehicle;
    BodykitController = hangarVehicle.Owner().Get<IBodykitPainter>();
    SetUp(std::move(upgrades));
    // Runs before the subscriptions are chosen, so a unit whose last pattern is taken away here
    // does not follow the clock for patterns. It needs the painter set above to repaint the model.
    // Decals are first checked on a tick.
    ExpiredCamouflageRemoving();
    FollowTicks(_moduleTicks, On<&UserVehicle::ModuleReceiving>(this), _upgrades->awaitedModule != ModuleType::None);
    FollowTicks(_camouflageTicks, On<&UserVehicle::CamouflageRemoving>(this), !_upgrades->OwnedCamouflages().empty());
    FollowTicks(_decalTicks, On<&UserVehicle::DecalRemoving>(this), !_upgrades->OwnedDecals().empty());
    return *this;
}

VehicleUpgrades& UserVehicle::Upgrades() const {
    // Several methods call Upgrades() first and then use _upgrades directly, relying on this
    // check.
    if (!_upgrades) engine::ThrowMissing("VehicleUpgrades");
    return *_upgrades;
}

ParameterTable UserVehicle::GetRealParameters(Ignored ignored) const {
    ParameterTable table;
    for (UnitParameter parameter : BODYKIT_PARAMETERS) table[parameter] = _info->GetBaseParameterValue(parameter);
    if (!ignored.modules) ApplyModules(table);
    if (!ignored.camouflage) ApplyBodykitEffect(table, ShopItemPool<Pattern>::Find(Upgrades().CamouflageId()).get());
    if (!ignored.decal) ApplyBodykitEffect(table, ShopItemPool<Decal>::Find(Upgrades().DecalId()).get());
    return table;
}

ParameterTable UserVehicle::GetParametersWearing(int patternId, int decalId) const {
    // Starts from bare base values, so that the crew's effect is applied before modules, pattern
    // and decal are added.
    ParameterTable table = GetRealParameters({.camouflage = true, .decal = true, .modules = true});
    ApplyInstalledCrew(table);
    ApplyModules(table);
    ApplyBodykitEffect(table, ShopItemPool<Pattern>::Find(patternId).get());
    ApplyBodykitEffect(table, ShopItemPool<Decal>::Find(decalId).get());
    return table;
}

void UserVehicle::ApplyModules(ParameterTable& table) const {
    using enum ModuleType;
    for (ModuleType type : {Armor, Cannon, Engine, Reloader, Tracks})
        ApplyModule(table, type, GetModuleLevel(type), true);
}

void UserVehicle::ApplyModule(ParameterTable& table, ModuleType type, int level, bool isAdded) const {
    // With isAdded false the same gains are subtracted, which takes a level's effect out of a
    // table that has it.
    ExForEachModuleGain(*_info, type, level,
                        [&](UnitParameter parameter, float gain) { table[parameter] += isAdded ? gain : -gain; });
}

void UserVehicle::ApplyBodykitEffect(ParameterTable& table, const Bodykit* bodykit) const {
    if (!bodykit) return;
    for (UnitParameter parameter : BODYKIT_PARAMETERS) {
        const float gain = ExGetParameterValue(*bodykit, parameter);
        // A gain is a fraction of the base value, not of the running total: 0.1 and then 0.2 on a
        // base speed of 50 add 5 and 10, giving 65. A magazine gain is a plain number, so 2 adds
        // 2. The table must already hold these parameters, as at() does not add them.
        table.at(parameter) +=
            parameter == UnitParameter::Magazine ? gain : gain * _info->GetBaseParameterValue(parameter);
    }
}

void UserVehicle::EndCamouflageTrialWith(std::shared_ptr<Pattern> pattern) {
    // Without a painter there is no model to change. With one, a null pattern resets the texture.
    if (!BodykitController) return;
    if (pattern) BodykitController->DrawCamouflage(std::move(pattern), _info->id);
    else BodykitController->ResetCamouflageTexture();
}

void UserVehicle::TryOnDecal(int decalId) {
    if (BodykitController && HangarVehicle) BodykitController->DrawDecal(decalId, *HangarVehicle);
}

void UserVehicle::EndDecalTrialWith(std::shared_ptr<Decal> decal) {
    if (!BodykitController) return;
    if (decal) BodykitController->DrawDecal(std::move(decal));
    else BodykitController->ResetDecal();
}

void UserVehicle::SetItemCell() {
    // A kind of gear of which the unit owns nothing is skipped, and the model is left as it is.
    if (!Upgrades().OwnedCamouflages().empty()) TryOnCamouflage(ShopItemPool<Pattern>::Find(_upgrades->CamouflageId()));
    if (!_upgrades->OwnedDecals().empty()) TryOnDecal(ShopItemPool<Decal>::Find(_upgrades->DecalId()));
}

void UserVehicle::PurschaseDecalById(int decalId) {
    const std::shared_ptr<Decal> decal = ShopItemPool<Decal>::Find(decalId);
    // An unknown id throws before the upgrades are touched.
    if (!decal) throw std::out_of_range(fmt::format("there is no decal {}", decalId));
    Upgrades().PurchaseDecal(*decal);
}

void UserVehicle::ModuleReceiving(double timeStamp) {
    // A time equal to moduleReadyTime already counts as delivered.
    if (GameTimeStamp{timeStamp} >= _upgrades->moduleReadyTime) ReceiveModule();
    // Another unit that shares the record may have taken the delivery.
    if (_upgrades->awaitedModule == ModuleType::None) _moduleTicks.End();
}

void UserVehicle::ReceiveModule() {
    // Clears the awaited module while reading it, so a second call finds None and returns without
    // raising the level again.
    const ModuleType received = std::exchange(Upgrades().awaitedModule, ModuleType::None);
    if (received == ModuleType::None) return;
    // One delivery raises the module by one level, for example from 2 to 3.
    _upgrades->SetModuleLevel(received, GetModuleLevel(received) + 1);
    // The largest float keeps the time test in ModuleReceiving from passing until a new time is
    // set.
    _upgrades->moduleReadyTime = NEVER;
    _moduleTicks.End();
    // The receiver is told last, so it finds the new level in place and no module awaited.
    if (IModuleReceiver::Current) IModuleReceiver::Current->ModuleReceived(*this, received);
}

void UserVehicle::CamouflageRemoving() {
    ExpiredCamouflageRemoving();
    if (_upgrades->OwnedCamouflages().empty()) _camouflageTicks.End();
}

void UserVehicle::DecalRemoving() {
    ExpiredDecalRemoving();
    if (_upgrades->OwnedDecals().empty()) _decalTicks.End();
}

void UserVehicle::ExpiredCamouflageRemoving() {
    int nextId = 0;
    // On false the installed pattern stays, and nextId is not used.
    if (!PurchasedPatternExtension::TryToTakeAwayExpiredPatterns(Upgrades().OwnedCamouflages(),
                                                                 Upgrades().CamouflageId(), nextId))
        return;
    // Published before the id changes, so the message names the pattern that expired and not its
    // successor.
    _messageBrokerGlobal->Publish(PatternExpiredMessage{_upgrades->CamouflageId()});
    _upgrades->SetCamouflageId(nextId);
    // A preview holds back only the drawing; the new id is already stored.
    if (BodykitController && !BodykitController->IsPreviewingPatterns())
        BodykitController->DrawCamouflage(ShopItemPool<Pattern>::Find(nextId), _info->id);
}

void UserVehicle::ExpiredDecalRemoving() {
    std::vector<PurchasedDecal>& owned = Upgrades().OwnedDecals();
    if (owned.empty()) return;
    int nextId = 0;
    const int installedId = _upgrades->DecalId();
    // Looked up before the call below, which may take the installed decal out of the owned list;
    // afterwards an expired decal could not be told from an unlisted one.
    const bool isListed = _upgrades->FindDecal(installedId) != nullptr;
    if (!PurchasedDecalExtension::TryToTakeAwayById(owned, installedId, nextId)) return;
    if (!isListed || nextId == installedId) return;  // unlisted, it is the standard one, which never expires
    // As with patterns, the message must go out while DecalId still gives the expired decal.
    _messageBrokerGlobal->Publish(DecalExpiredMessage{_info->id, _upgrades->DecalId()});
    _upgrades->SetDecalId(nextId);
    const bool isInView = HangarVehicle && HangarVehicle->Owner().IsActive();  // all units share the weapon models
    if (isInView && BodykitController && !BodykitController->IsPreviewingDecals())
        BodykitController->DrawDecal(ShopItemPool<Decal>::Find(_upgrades->DecalId()));
}
