#include "Aim.h"
#include "engine/interface/Ui.h"
#include "game/ui/alignment/UniAligner.h"
#include "game/ui/lists/ScrollableItemsBehaviour.h"
#include "game/ui/lists/SimpleItemsPanel.h"

namespace {
/// An item as large as its object.
class Lot : public ScrollableItem {
public:
    glm::vec2 Size() const override { return Owner().Size(); }
    void Initialize(engine::Arguments) override {}
};

engine::SceneObject& Show(Bench& bench, std::string_view text) {
    bench.services.Start();
    return bench.scenes.Root().Load("canvas: Canvas").Load(text);
}

/// Cells with a picture, a name and a price.
void FillPanel(benchmark::State& state, int items) {
    Bench bench;
    auto& panel = *Show(bench, R"(
panel size=1800,240: ItemStrip
  lotTemplate active=false: Cell name.text=Grenadier picture.image=grenade, Lot
    price: Price text=46,000)")
                       .Get<SimpleItemsPanel>();
    for (auto _ : state) {
        for (int i = 0; i < items; ++i) panel.CreateItem<Lot>();
        panel.ScrollableItemsBehaviour().UpdateContentLength();
        state.PauseTiming();
        for (const auto& item : std::exchange(panel.ScrollableItems, {})) item->Owner().DestroyNow();
        bench.loop.RunFrame(0);
        state.ResumeTiming();
    }
}

/// All texts change in one batch, as the localizer changes them.
void ChangeLanguage(benchmark::State& state, int texts) {
    Bench bench;
    auto& aligner = *Show(bench, "row size=400,60: UniAligner alignOn=self position=Center")
                         .Get<Novaru::Core::UI::Toolkit::UniAligner>();
    std::vector<ui::TextMesh*> labels;
    for (int i = 0; i < texts; ++i)
        aligner.AddItem(labels.emplace_back(aligner.Owner().Load("label: Text").Get<ui::TextMesh>()), 4, 4);
    bench.loop.RunFrame(0);
    for (bool isRussian = false; auto _ : state) {
        isRussian = !isRussian;
        ui::Batch batch;
        for (ui::TextMesh* label : labels) label->SetText(isRussian ? "Скорострельность" : "Rate of fire");
    }
}

void FillList(benchmark::State& state, int rows) {
    Bench bench;
    auto& page = Show(bench, "page\n  list size=1000,600: List\n  row active=false: Row\n    name: Text");
    for (auto _ : state) {
        ui::ShowAll(
            std::views::iota(0, rows), *page.Child("row"), *page.Below("list/content"),
            [](engine::SceneObject& row, int rank) { row.Below<ui::TextMesh>("name").SetText(std::to_string(rank)); });
        bench.loop.RunFrame(0);
    }
}
}  // namespace

COMPONENT(Lot);

static void PanelOf200Items(benchmark::State& state) { FillPanel(state, 200); }
AIM(PanelOf200Items, Under, 5);
static void PanelOf2000Items(benchmark::State& state) { FillPanel(state, 2000); }
AIM(PanelOf2000Items, Within, 15, "PanelOf200Items");

static void NewLanguageIn50AlignedTexts(benchmark::State& state) { ChangeLanguage(state, 50); }
AIM(NewLanguageIn50AlignedTexts, Under, 5);
static void NewLanguageIn500AlignedTexts(benchmark::State& state) { ChangeLanguage(state, 500); }
AIM(NewLanguageIn500AlignedTexts, Within, 15, "NewLanguageIn50AlignedTexts");

static void ListOf1000Rows(benchmark::State& state) { FillList(state, 1000); }
AIM(ListOf1000Rows, Under, 16);  // one frame
