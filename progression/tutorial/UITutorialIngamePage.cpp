#include "progression/tutorial/UITutorialIngamePage.h"

#include "app/GameUtils.h"
#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/math/VoskEasing.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/Press.h"
#include "ui/Show.h"

using engine::Color;
using engine::Vector2;

DESCRIBE(UITutorialIngamePage) {
    FIELDS(hand, description, button, tfOtherLanguage, animating);
    METHODS(OnShow, Step, Signal_OnLanguageRelease);
}

namespace {

// Goes from 0 to 1 in `seconds` of real time.
class RealProgress {
public:
    explicit RealProgress(double seconds) : seconds_(seconds) {}
    float Share() const { return engine::Clamp01(static_cast<float>((Now() - start_) / seconds_)); }
    bool IsOver() const { return Share() >= 1; }

private:
    static double Now() { return engine::Time::SinceStartup(); }
    double seconds_, start_ = Now();
};

}  // namespace

void UITutorialIngamePage::Initialize() {
    if (canvas_ && handTrail_) return;
    canvas_ = GameUtils::GetCanvas(hand->Owner());
    handImg_ = hand->Owner().GetBelow<engine::UIImage>(true);
    handTrail_ = hand->Owner().GetBelow<engine::TrailRenderer>(true);
    anim_ = button->Owner().GetBelow<engine::Animator>(true);
    Tint(Color::White());
    DrawTrail(false);
}

void UITutorialIngamePage::OnShow() {
    Initialize();
    ShowOtherLanguage();
}

// --- The language, since no options can be reached from here

static std::string NextLanguage() {
    std::vector<std::string> ids;
    for (const auto& [id, texts] : ConfigurationManager::Instance()->LanguageDictionary()) ids.push_back(id);
    const auto current = std::ranges::find(ids, LocalizationManager::Instance()->CurrentLangID_TwoChars());
    return ids.at(static_cast<size_t>(current - ids.begin() + 1) % ids.size());
}

void UITutorialIngamePage::ShowOtherLanguage() {
    tfOtherLanguage->SetText(ConfigurationManager::Instance()->GetLanguageData(NextLanguage(), "languageName"));
}

void UITutorialIngamePage::Signal_OnLanguageRelease() {
    if (!Press(Gate::None)) return;
    LocalizationManager::Instance()->ChangeLanguage(NextLanguage());
    ShowOtherLanguage();
    if (!toolTipKey_.empty()) Words().SetText(Translate(toolTipKey_));
}

// --- Text and button

engine::Text& UITutorialIngamePage::Words() const {
    return *description->Owner().GetBelow<engine::Text>(true);
}

void UITutorialIngamePage::ShowToolTipOfKey(const std::string& key) {
    ShowToolTip(Translate(key));
    toolTipKey_ = key;
}

void UITutorialIngamePage::ShowToolTip(const std::string& text) {
    Initialize();
    ShowAnew(&description->Owner());
    Words().SetText(text);
    toolTipKey_.clear();
    anim_->Play("PointInGame", 0, 0);
    if (anim_->Owner().IsActive()) anim_->Advance(0);
    anim_->SetSpeed(0);
}

void UITutorialIngamePage::HideToolTip() {
    Show(description, false);
}

void UITutorialIngamePage::ShowButton(bool shown) {
    Show(button, shown);
}

void UITutorialIngamePage::Step() {
    if (Press(Gate::None)) TutorialManager::Get()->Step();
}

void UITutorialIngamePage::ShowHand() {
    Initialize();
    HideHand();
    anim_->Play("PointInGame");
    anim_->SetSpeed(1);
}

// --- The travelling hand

void UITutorialIngamePage::HideHand() {
    StopAllRoutines();
    animating = false;
    Show(hand, false);
}

void UITutorialIngamePage::Animate(Vector2 start, Vector2 end, bool showTrail) {
    Initialize();
    HideHand();
    Show(handTrail_, showTrail);
    swipeFrom = start;
    swipeTo = end;
    animating = true;
    screen_ = engine::Screen::Size();
    const Vector2 corner = {0, screen_.y};
    const float scale = canvas_->ScaleFactor();
    StartRoutine(Travel((start - corner) / scale, (end - corner) / scale));
}

void UITutorialIngamePage::EndAnim() {
    Initialize();
    if (!hand->Owner().IsActive()) return HideHand();  // it hasn't appeared yet
    animating = false;
    if (Owner().IsActive()) StartRoutine(Vanish());
}

bool UITutorialIngamePage::IsAnimOutdated() const {
    return animating && engine::Screen::Size() != screen_;
}

engine::Routine UITutorialIngamePage::Travel(Vector2 start, Vector2 end) {
    co_await engine::RealSeconds(0.5);
    Show(hand, true);
    Tint({0, 0, 0, 0});
    while (animating) {
        DrawTrail(false);
        hand->SetAnchoredPosition(start);
        co_await FadeIn();
        for (const RealProgress move(1); !move.IsOver(); co_await engine::NextFrame())
            hand->SetAnchoredPosition(Lerp(start, end, Vosk::Math::VoskEasing::EaseInOutQuad(move.Share(), 0, 1, 1)));
        hand->SetAnchoredPosition(end);
        co_await engine::RealSeconds(0.2);
        if (animating) co_await FadeOut();
        co_await engine::RealSeconds(2);
    }
}

engine::Routine UITutorialIngamePage::FadeIn() {
    const Color before = handImg_->GetColor();
    for (const RealProgress fade(0.15); animating && !fade.IsOver();) {
        co_await engine::NextFrame();
        Tint(Lerp(before, Color::White(), fade.Share()));
        DrawTrail(true);
    }
}

engine::Routine UITutorialIngamePage::FadeOut() {
    const Color before = handImg_->GetColor();
    for (const RealProgress fade(0.35); !fade.IsOver();) {
        co_await engine::NextFrame();
        Tint(Lerp(before, Color::White().WithAlpha(0), fade.Share()));
    }
}

engine::Routine UITutorialIngamePage::Vanish() {
    co_await FadeOut();
    DrawTrail(false);
}

void UITutorialIngamePage::Tint(const Color& color) {
    handImg_->SetColor(color);
    handTrail_->colors = {color, color};
}

void UITutorialIngamePage::DrawTrail(bool draws) {
    handTrail_->emitting = draws;
    handTrail_->time = draws ? 0.5f : 0;
}
