/*
 * Fills one page with the widgets of the game and lays it out in three languages and two window
 * sizes. Fill first gives the widgets the values, tabs, lots and pressed states that the document
 * cannot hold, and the page is then kept for all six combinations. In each of them the rows must
 * lie below one another and on the screen, and no error may be logged by the end. Pictures are
 * saved only on request.
 */
#include "engine/window/Window.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/ui/alignment/InteractiveSpriteGroup.h"
#include "game/ui/indicators/ProgressBar.h"
#include "game/ui/lists/SampleLot.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"
#include "game/ui/panels/TabControl.h"
#include "game/ui/prices/CountingLabel.h"
#include "game/ui/prices/OldPriceRenderer.h"
#include "game/ui/prices/PriceRenderer.h"
#include "game/ui/prices/SaleSticker.h"
#include "support/Game.h"

namespace {
using enum Novaru::Core::Prices::Common::PriceCurrency;
using Language = Localizer::LocalizationLanguage;

// The names serve as text keys too: a tab looks up its label under the name of its soldier.
NAMED_ENUM(Soldier, int, Scout, Sapper, Gunner, Sniper, Medic)

/// A tab that bears the name of its key in the player's language.
class SoldierTab : public Tab {
public:
    void UpdateLabels() override {
        // A tab may have no room, and then its label stays as it is.
        if (Room()) _labels.at(0)->SetText(Localizer::Instance->GetText(Room()->Name()));
    }
};

// Takes the first soldiers of the enum. The count must be at least 2, because Sapper, the second,
// is selected at the end.
void FillTabs(engine::SceneObject& gallery, std::string_view name, std::size_t count) {
    auto& tabs = gallery.Below<TabControl>(name);
    for (Soldier soldier : engine::ValuesOf<Soldier>() | std::views::take(count))
        tabs.AddTab(int(soldier), Tab::Create(soldier, *gallery.Below("tabTemplate")));
    tabs.SwitchTo(Soldier::Sapper);
}

void FillLots(SimpleItemsPanel& panel) {
    // Prices grow with the number and the currency alternates: lot 3 costs 1350 in gold, lot 4
    // costs 1800 in silver. This gives labels of different widths.
    for (int number = 1; number <= 9; ++number) {
        auto& lot = *panel.CreateItem<SampleLot>();
        lot.Initialize(std::array<engine::Value, 1>{fmt::format("Lot {}", number)});
        lot.Owner().GetBelow<PriceRenderer>()->SetPrice({number * 450, number % 2 ? Gold : Silver});
    }
    // The length is computed once, after the last lot is in.
    panel.ScrollableItemsBehaviour().UpdateContentLength();
}

/// Gives the widgets the states that only code can give them.
void Fill(engine::SceneObject& gallery, ui::Interface& interface) {
    gallery.Below<CountingLabel>("money").SetValue(184250);
    gallery.Below<PriceRenderer>("silverPrice").SetPrice({46000, Silver});
    gallery.Below<PriceRenderer>("goldPrice").SetPrice({890, Gold});
    gallery.Below<PriceRenderer>("dearPrice").SetPrice({9900, Gold});
    gallery.Below<OldPriceRenderer>("oldPrice").SetOldPrice({1480, Gold});
    gallery.Below<SaleSticker>("sale").SetTextWithFormatString(40);
    // Each bar gets a fifth more than the one before: 0, .2, .4 and so on. The exchange hands over
    // the old fraction and raises it for the next bar.
    for (float fraction = 0; auto* bar : gallery.GetAllBelow<ProgressBar>())
        bar->SetPercentage(std::exchange(fraction, fraction + .2f));
    gallery.Below<Novaru::Core::UI::Toolkit::InteractiveSpriteGroup>("stars").UpdateVisibleSpritesCount(3);
    FillTabs(gallery, "fewTabs", 2);
    FillTabs(gallery, "manyTabs", 5);
    for (auto* panel : gallery.GetAllBelow<SimpleItemsPanel>()) FillLots(*panel);

    // Each object named "pressed" is held by a finger of its own, and none is lifted, so they stay
    // pressed through all the layouts. This needs the objects at their places, hence it comes
    // last.
    interface.AllowSeveralFingers(true);
    int finger = 0;
    gallery.ForEachBelow([&](engine::SceneObject& object) {
        if (object.Name() == "pressed") interface.Press(++finger, object.WorldPosition());
    });
}

// Goes through the rows from top to bottom and shrinks the free space to what lies below the row
// just checked. If a row spans 300 to 400, the next one may reach up to 300 at most, so an overlap
// or a wrong order fails like a row off the screen.
void ExpectRowsApartAndOnTheScreen(const engine::SceneObject& gallery, ui::Rect free) {
    for (const engine::SceneObject* row : gallery.Below("rows")->Children()) {
        ui::Rect rect = ui::RectOf(*row);
        EXPECT_TRUE(free.Holds(rect.min) && free.Holds(rect.max)) << row->Name();
        free.max.y = rect.min.y;
    }
}
}  // namespace

COMPONENT(SoldierTab);

/// With GALLERY_PICTURES=FOLDER it leaves its pictures there, to be looked at.
TEST(Gallery, HoldsEveryWidgetInEachLanguageAndWindow) {
    Game game;
    // Null if the variable is not set. The window is then created but not opened, and no picture
    // is saved.
    const char* pictures = std::getenv("GALLERY_PICTURES");
    auto& localizer = game.Get<Localizer>();
    auto& window = game.services.Create<window::Window>();
    if (pictures) window.Open("Gallery", false);
    game.Until("options").Run(1);
    // Errors from starting the game do not count, only those of the gallery.
    game.errors.clear();
    auto& gallery = game.Show("gallery: Gallery/Widgets");
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
    Fill(gallery, game.Get<ui::Interface>());

    for (Language language : {Language::English, Language::Russian, Language::Japanese})
        for (glm::ivec2 size : {glm::ivec2(1280, 720), glm::ivec2(1024, 768)}) {
            localizer.SetLanguage(language);
            engine::Screen::Current().SetSize(size);
            // Gives the new language and size time to reach the texts and the layout before the
            // rows are measured.
            game.Run(.7);
            ExpectRowsApartAndOnTheScreen(gallery, game.Get<ui::Interface>().Extents());
            // The width is enough to tell the two sizes apart, as in English_1280.png.
            if (pictures) window.SavePicture({fmt::format("{}/{}_{}.png", pictures, engine::NameOf(language), size.x)});
        }
    EXPECT_THAT(game.errors, testing::IsEmpty());
}
