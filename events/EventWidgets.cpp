#include "events/EventWidgets.h"

#include "app/Translate.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventsManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"

namespace events {

void ShowKey(LocalizedRtlText* label, const std::string& key) {
    if (label) key.empty() ? label->SetText("") : label->SetLocalizationId(key, true, true);
}

void ShowOptionalKey(LocalizedRtlText* label, const std::string& key) {
    if (!key.empty()) ShowKey(label, key);
    Show(label, !key.empty());
}

void ShowTimeLeft(const ActiveEventState& event, LocalizedRtlText* label, CountdownShower* countdown) {
    const bool isLastChance = event.IsInLastChanceState();
    ShowKey(label, isLastChance ? "pom_lastchance" : "special_event_ends_in");
    Show(countdown, !isLastChance);
    if (countdown && !isLastChance) countdown->SetRemainigTime(event.secsToUIEnd);
}

void ShowRequiredLevel(int level, LocalizedRtlText* label, LocalizedRtlText* value) {
    ShowKey(label, "menu_requires");
    if (value) value->suffix = engine::Str(" ", level);
    ShowKey(value, "level_label");
}

void ColorTitles(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> titles) {
    ColorTexts(design, titles);
    for (engine::Text* title : titles)
        if (title) title->SetOutlineColor(design.TextOutline);
}

void ColorTexts(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> texts) {
    for (engine::Text* text : texts)
        if (text) text->SetColor(design.Text1Color);
}

void ColorValues(const SpecialEventDataSO& design, CountdownShower* countdown, engine::Text* other) {
    for (engine::Text* text : {countdown ? countdown->Get<engine::Text>() : nullptr, other})
        if (text) text->SetColor(design.Text2Color);
}

engine::ParticleSystem* UIEffect::Create(const SpecialEventDataSO* design, engine::SceneObject* placeholder) {
    if (!particles_ && design && design->eventUIEffect && placeholder) {
        particles_ = engine::World::Clone(*design->eventUIEffect, placeholder)->Get<engine::ParticleSystem>();
        Show(particles_, true);
        Stop();
    }
    return particles_;
}

void UIEffect::Play(bool prewarm) {
    if (particles_) particles_->prewarm = prewarm;
    Play();
}

void UIEffect::Play() {
    if (particles_) particles_->Play();
}

void UIEffect::Stop() {
    if (!particles_) return;
    particles_->Stop();
    particles_->Clear();
}

void UIEffect::Destroy() {
    Stop();
    if (particles_) particles_->Owner().Destroy();
    particles_ = nullptr;
}

void ShowPurse(engine::SceneObject* placeholder) {
    CurrencyBarManager& bars = *CurrencyBarManager::Get();
    bars.ShowCurrencyBar(placeholder, false).SetButtonActiveForBoth(false).SetUpdateInterfaceEnabled(true);
    bars.CurrencyBar()->UpdateCurrencyBar(false);
}

bool HoldsVipPass(const ActiveEventState& event) {
    return SpecialEventsManager::Get()->HasVipPass(event.thisEventId);
}

}  // namespace events
