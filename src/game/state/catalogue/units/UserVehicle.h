#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/profile/VehicleUpgrades.h"

class Bodykit;
class Decal;
class HangarVehicle;
class IBodykitPainter;
class Pattern;
namespace Novaru::Core::UPC {
class UnitParameterCalculator;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// A unit in use: its catalogue entry, its upgrades, and the parameters that result from both.
/// In the hangar it also completes due module deliveries and removes expired rented gear.
class UserVehicle : public engine::Service {
public:
    using Factory = engine::Factory<UserVehicle, std::shared_ptr<VehicleInfo>>;
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;
    using ParameterTable = Novaru::Core::UnitsData::Common::ParameterTable;
    using UnitParameter = Novaru::Core::UnitsData::Common::UnitParameter;

    /// Selects the contributions that GetRealParameters leaves out.
    struct Ignored {
        bool camouflage = false;
        bool decal = false;
        bool modules = false;
    };

    explicit UserVehicle(std::shared_ptr<VehicleInfo> info) : _info(std::move(info)) {}

    /// A null record stands for a unit without upgrades.
    UserVehicle& SetUp(std::shared_ptr<VehicleUpgrades> upgrades);
    /// Sets up a unit that is displayed in the hangar.
    UserVehicle& SetUp(::HangarVehicle& hangarVehicle, std::shared_ptr<VehicleUpgrades> upgrades);

    VehicleInfo& Info() const { return *_info; }
    /// Throws before SetUp.
    VehicleUpgrades& Upgrades() const;
    int GetModuleLevel(ModuleType type) const { return Upgrades().GetModuleLevel(type); }
    /// Two units are equal if they have the same catalogue id.
    bool operator==(const UserVehicle& other) const { return _info->id == other._info->id; }

    /// The value computed by the last SetUp, without a crew. Throws for one that it does not compute.
    float GetParameterValue(UnitParameter parameter) const { return _parameters.at(parameter); }

    // ---- tables made without the calculator: here modules add up, and a pattern's gain for the magazine is in rounds
    ParameterTable GetRealParameters(Ignored ignored) const;
    /// With the installed crew, and with this Pattern or Decal in place of the installed one.
    template <class TBodykit> ParameterTable GetParametersWith(int bodykitId) const {
        static_assert(std::same_as<TBodykit, Pattern> || std::same_as<TBodykit, Decal>);
        if constexpr (std::same_as<TBodykit, Pattern>) return GetParametersWearing(bodykitId, Upgrades().DecalId());
        else return GetParametersWearing(Upgrades().CamouflageId(), bodykitId);
    }
    void ApplyModules(ParameterTable& table) const;
    /// Adds the gains of one level of a module, or takes them away.
    void ApplyModule(ParameterTable& table, ModuleType type, int level, bool isAdded) const;
    void ApplyBodykitEffect(ParameterTable& table, const Bodykit* bodykit) const;

    // ---- gear shown on the model; these do nothing without a BodykitController
    void TryOnCamouflage(std::shared_ptr<Pattern> pattern) { EndCamouflageTrialWith(std::move(pattern)); }
    void EndCamouflageTrialWith(std::shared_ptr<Pattern> pattern);
    void TryOnDecal(int decalId);
    void TryOnDecal(std::shared_ptr<Decal> decal) { EndDecalTrialWith(std::move(decal)); }
    void EndDecalTrialWith(std::shared_ptr<Decal> decal);
    /// Draws the installed pattern if the unit owns any pattern, and the installed decal likewise.
    void SetItemCell();

    void PurschaseDecalById(int decalId);
    /// Completes the delivery that is awaited, if there is one.
    void ReceiveModule();
    void ExpiredCamouflageRemoving();
    void ExpiredDecalRemoving();

    engine::Ref<::HangarVehicle> HangarVehicle;
    engine::Ref<IBodykitPainter> BodykitController;

private:
    ParameterTable GetParametersWearing(int patternId, int decalId) const;

    // Handlers of the hangar's tick, each subscribed only while something is pending.
    void ModuleReceiving(double timeStamp);
    void CamouflageRemoving();
    void DecalRemoving();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::UPC::UnitParameterCalculator> _calculator;
    std::shared_ptr<VehicleInfo> _info;
    engine::Subscription _moduleTicks, _camouflageTicks, _decalTicks;
    std::shared_ptr<VehicleUpgrades> _upgrades;  // shared with the profile until a merged update replaces it there
    ParameterTable _parameters;
};
