#pragma once
#include "game/features/hangar/bank/BankLotBase.h"
#include "game/features/hangar/bank/kits/models/AbstractKit.h"

namespace ui {
class TextMesh;
}

namespace BankKits {

/// The base of the views that show one kit, follow its updates and count its sale down. A view keeps its kit alive.
class KitLot : public BankLotBase {
public:
    void Show(std::shared_ptr<AbstractKit> kit);
    /// As Show; the first parameter is a Boxed pointer to the kit.
    void Initialize(engine::Arguments parameters) override;
    /// Null until a kit is shown.
    AbstractKit* Kit() const { return _kit.get(); }

protected:
    /// Shows all of the kit; called only while there is one.
    virtual void UpdateDataModel() = 0;
    /// Called every second while there is a kit and the view's own object is switched on.
    virtual void CountDown() = 0;
    virtual void UpdateTimeRemainsLabel(const std::string& countdown);
    void ShowTimeRemains();
    void PlayClickSound();
    template <class Model> std::shared_ptr<Model> KitAs() const { return std::dynamic_pointer_cast<Model>(_kit); }

    void OnInjected() override;
    void OnStart() override { OnTick(); }

    engine::Ref<ui::TextMesh> _lblTimeRemains;

private:
    void OnTick();

    std::shared_ptr<AbstractKit> _kit;
    engine::Subscription _updates;
};

}  // namespace BankKits
