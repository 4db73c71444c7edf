#include "support/Tour.h"

#include <gtest/gtest.h>

#include "engine/graphics/Screen.h"
#include "engine/text/Strings.h"
#include "engine/window/Window.h"

using engine::Runtime;

namespace {
constexpr double FRAME = .08, ENTRANCE = .8;  // seconds in which panels come in, numbers count up and tabs glide

struct Shape {
    std::string_view name;
    glm::ivec2 size;
};
constexpr Shape READ_SHAPES[] = {{"4:3", {1440, 1080}}, {"21:9", {2520, 1080}}};
constexpr Shape PICTURE_SHAPES[] = {
    {"4x3", {1024, 768}}, {"16x9", {1280, 720}}, {"21x9", {1680, 720}}, {"full", {1920, 1080}}};

void Resize(const glm::ivec2& size) {
    engine::Screen::Current().SetSize(size);
    for (double time = 0; time < ENTRANCE; time += FRAME) Runtime::Current().loop.RunFrameAhead(FRAME);
}

/// The tabs that a tap can reach.
std::vector<ui::Toggle*> Tabs() {
    std::vector<ui::Toggle*> tabs = Runtime::Current().scenes.FindAll<ui::Toggle>();
    std::erase_if(tabs, [](const ui::Toggle* toggle) {
        const glm::vec2 middle = ui::RectOf(toggle->Owner()).Middle();
        return toggle->Kind() != "tab" || Runtime::Current().services.Get<ui::Interface>().Find(middle) != toggle;
    });
    return tabs;
}
}  // namespace

Tour::Tour(Language language) : _language(language) {
    engine::Json device = engine::Json::Object({{"locale", TraitsOf(language).locale}});
    engine::Json profile = engine::Json::Object({{"LanguageIndex", int(language)}});
    Runtime::Current().settings.LayOver(
        engine::Json::Object({{"device", device}, {"server", engine::Json::Object({{"newProfile", profile}})}}));
    if (!std::getenv("SCREENS")) return;
    _window = &Runtime::Current().services.Create<window::Window>();
    _window->Open("Screens", false);
}

void Tour::Look(const std::string& place) {
    for (const auto& [shape, size] : READ_SHAPES) {
        Resize(size);
        for (const std::string& fault : _proofreader.Read())
            if (_known.insert(fault).second)
                _faults.push_back(fmt::format("{}, {}, {}: {}", place, engine::NameOf(_language), shape, fault));
    }
    if (_window) TakePictures(place);
}

void Tour::LookAtTabs(const std::string& place) {
    Look(place);
    std::set<std::string> seen;
    for (ui::Toggle* tab : Tabs())
        if (tab->IsOn()) seen.insert(tab->Owner().Name());
    const auto isNew = [&](const ui::Toggle* tab) { return !seen.contains(tab->Owner().Name()); };
    for (auto tabs = Tabs(); !tabs.empty(); tabs = Tabs()) {
        const auto next = std::ranges::find_if(tabs, isNew);
        if (next == tabs.end()) return;
        const std::string name = (*next)->Owner().Name();
        seen.insert(name);
        (*next)->Click();
        Look(fmt::format("{} {}", place, name));
    }
}

std::vector<Tour::Language> Tour::Languages() {
    const auto all = engine::ValuesOf<Language>();
    return {all.begin() + 1, all.end()};  // the first is Undefined
}

void Tour::LookInEachLanguage(const std::string& place, const std::function<void()>& show) {
    for (const Language language : Languages()) {
        Speak(language);
        show();
        Look(place);
    }
}

void Tour::Speak(Language language) {
    _language = language;
    Localizer::Instance->SetLanguage(language);
    while (!Localizer::Instance->Loaded()) Runtime::Current().loop.RunFrameAhead(FRAME);
}

void Tour::TakePictures(const std::string& place) {
    const char *folder = std::getenv("SCREENS"), *language = std::getenv("SCREENS_LANGUAGE"),
               *shapes = std::getenv("SCREENS_SHAPES");
    if (engine::NameOf(_language) != std::string_view(language ? language : "English")) return;
    const std::string test = testing::UnitTest::GetInstance()->current_test_info()->name();
    for (const auto& [shape, size] : PICTURE_SHAPES) {
        if (!std::string_view(shapes ? shapes : "16x9").contains(shape)) continue;
        Resize(size);
        const std::string name = engine::Replace(fmt::format("{} {} {}", test, place, shape), "/", " ");
        _window->SavePicture({fmt::format("{}/{}.png", folder, name)});
    }
}
