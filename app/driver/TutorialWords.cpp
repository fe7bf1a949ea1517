// The driver's words for the tutorial: they follow the pointing hand, as a player would who reads no text.
#include "engine/draw/Screen.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/TutorialPointer.h"
#include "progression/tutorial/UITutorialIngamePage.h"
#include "ui/UIFader.h"

namespace {

struct Gesture {
    engine::Vector2 from, to;  // equal for a tap
};

std::optional<Gesture> ShownGesture() {
    if (UIFader::IsActive()) return {};
    if (const auto* pointer = engine::World::FindFirst<TutorialPointer>())
        if (const auto tip = pointer->Fingertip()) return Gesture{*tip, *tip};
    const auto* page = engine::World::FindFirst<UITutorialIngamePage>();
    if (page && page->animating && page->hand->Owner().IsActive()) return Gesture{page->swipeFrom, page->swipeTo};
    const engine::SceneObject* hand = page ? page->button->Owner().FindChild("Hand") : nullptr;
    if (!hand || !hand->IsActive()) return {};
    const engine::Vector2 tip =
        static_cast<engine::Vector2>(hand->Position()) * (engine::Screen::Size().y / engine::Canvas::kWorldHeight);
    return Gesture{tip, tip};
}

bool HandShows(std::string& found) {
    const bool shows = ShownGesture().has_value();
    found = shows ? "a hand shows what to do" : "no hand shows";
    return shows;
}

const engine::DriverCondition handCondition("hand", [](engine::Driver&, engine::Words&) {
    return engine::Driver::Test(HandShows);
});

const engine::DriverStep followStep("follow", [](engine::Driver& driver, engine::Words& words) {
    const double seconds = words.Seconds(0.15);
    driver.AwaitTurn(30, HandShows);
    driver.Run(0.4);  // until what it points at stands still
    if (const auto gesture = ShownGesture()) driver.Swipe({gesture->from, gesture->to, seconds});
    driver.Run(0.4);
});

const engine::DriverValue lessonValue("lesson", [] {
    const TutorialManager* tutorial = TutorialManager::Get();
    const std::string state = tutorial ? tutorial->GetTutorialStateType() : "";
    return engine::Value(state.empty() ? "none" : state);
});

}  // namespace
