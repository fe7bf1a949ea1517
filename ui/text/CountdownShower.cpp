#include "ui/text/CountdownShower.h"

#include <utility>

#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "core/native/PluginsUtils.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(CountdownShower) {
    FIELDS(OnCountdownEnded, useActiveText, activeTextId, targetToReplace, useFinishedText, finishedTextId,
           useNotSetText, notSetTextId, UseClockFormatIfOnlyDaytime);
    METHODS(SetRemainigTime);
}

void CountdownShower::OnCreate() {
    textUi_ = Get<RtlTextEx>();
}

void CountdownShower::OnEnable() {
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (!texts || !textUi_) return;
    activeText_ = texts->GetLocaleString(activeTextId);
    notSetText_ = texts->GetLocaleString(notSetTextId);
    finishedText_ = texts->GetLocaleString(finishedTextId);
    if (IsSet())
        textUi_->SetText("");
    else
        ShowNotSet();
    forceUpdate_ = true;
}

void CountdownShower::ShowNotSet() {
    if (textUi_) textUi_->SetText(useNotSetText ? notSetText_ : "");
}

void CountdownShower::Reset() {
    lastUpdateTime_ = 0;
    remainingTimeAtSetup_ = -1;
    shouldUpdate_ = false;
    ShowNotSet();
}

void CountdownShower::SetRemainigTime(float time, const std::string& activeString) {
    remainingTimeAtSetup_ = time;
    timeAtSetup_ = PluginsUtils::GetNativeRealtimeSinceStartup();
    if (!activeString.empty()) activeText_ = activeString;
    shouldUpdate_ = forceUpdate_ = true;
    Refresh();
}

void CountdownShower::Refresh() {
    bool isForced = std::exchange(forceUpdate_, false) && IsSet();
    bool isDue = shouldUpdate_ && TimeManager::time() - lastUpdateTime_ > 0.5f;
    if (!textUi_ || (!isForced && !isDue)) return;
    float left = remainingTimeAtSetup_ - (PluginsUtils::GetNativeRealtimeSinceStartup() - timeAtSetup_);
    if (left >= 0 || !useFinishedText) {
        lastUpdateTime_ = TimeManager::time();
        const std::string time = GameManager::GetLimitedTimeString(left, false, UseClockFormatIfOnlyDaytime);
        textUi_->SetText(useActiveText ? engine::Replace(activeText_, targetToReplace, time) : time);
        return;
    }
    textUi_->SetText(finishedText_);
    if (std::exchange(shouldUpdate_, false)) OnCountdownEnded.Invoke();
}
