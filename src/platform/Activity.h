#pragma once
#include "engine/Engine.h"

namespace platform {

/// Asks the system to start a package, or whichever application handles an address.
struct Intent {
    std::string package{}, component{};
    std::string data{};  ///< an address
};

/// The installed application as its operating system sees it. Every call may fail by throwing.
class Activity {
public:
    virtual ~Activity() = default;

    /// A LocalActivity unless `SetCurrent` has replaced it.
    static Activity& Current();
    static void SetCurrent(std::shared_ptr<Activity> activity);

    virtual std::string PackageName() const = 0;
    virtual std::string VersionName() const = 0;
    virtual bool CanLaunch(std::string_view packageName) const = 0;
    virtual void Start(const Intent& intent) = 0;
    /// Calls a method without arguments of the activity or its window, by the system's name for it.
    virtual void Call(std::string_view method) = 0;
    /// Asks for a steady clock rate in place of bursts and throttling.
    virtual void HoldSustainedPerformance() = 0;
};

/// Stands in for Android on a desktop. Its packages are those of the settings' "package" and those that the stand-in
/// app store has installed. Every intent opens that store. There is no Android window, so `Call` does nothing.
class LocalActivity : public Activity {
public:
    std::string PackageName() const override;
    std::string VersionName() const override;
    bool CanLaunch(std::string_view packageName) const override;
    void Start(const Intent& intent) override;
    void Call(std::string_view) override {}
    void HoldSustainedPerformance() override {}
};

}  // namespace platform
