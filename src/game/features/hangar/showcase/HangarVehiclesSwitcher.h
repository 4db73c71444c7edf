#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class BodykitController;
class HangarVehicle;

/// Gives a unit's object its geometry while it is active: a template of "HangarVehicles/", painted and armed.
class HangarVehiclesSwitcher : public engine::Component {
public:
    static constexpr std::string_view COMING_SOON_NAME = "Tank_ComingSoon", VEHICLES_PATH = "HangarVehicles/";

    /// The switcher that woke last.
    static inline engine::Ref<HangarVehiclesSwitcher> Instance;
    /// The path among the resources of the template with this name.
    static std::string PathOf(std::string_view resourceName);

    /// Both look up the other components of its object.
    void Init();
    engine::Task<> Init_Async();
    /// Null until it is initialised.
    ::HangarVehicle* HangarVehicle() const { return _hangarVehicle.Get(); }
    bool IsLoading() const { return _isLoading; }
    bool IsGeometryLoaded() const { return _isGeometryLoaded; }

    /// Returns at once while another load runs. Failures are logged, and leave the object empty.
    engine::Task<> LoadGeometry_Async(engine::CancelToken token);
    /// Loads inside the call, unless the geometry is there or on its way.
    void LoadGeometry();
    /// Takes over the instance's parts, and destroys the rest of it.
    void ApplyLoadedGeometry(engine::SceneObject& instance);
    /// Hides the parts at once, and destroys one in each frame.
    engine::Task<> UnloadGeometryAsync();
    engine::Task<> ForceReload();
    /// Cancels the loading; geometry that is already loaded stays.
    void StopLoading();

protected:
    void OnWake() override { Instance = this; }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    engine::Flow StartUnloading();
    engine::Task<> RunAttempt(engine::CancelToken token);
    engine::Template FindTemplate() const;
    void RescueWeapon() const;
    void Dress();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Ref<::HangarVehicle> _hangarVehicle;
    engine::Ref<BodykitController> _bodykitController;
    bool _isLoading = false, _isGeometryLoaded = false;
    int _loadingId = 0;  // changes whenever an attempt begins or is given up
    engine::CancelSource _loadingCTS, _disableCTS;
};
