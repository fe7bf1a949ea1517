#include "ui/text/MinutesCounter.h"

#include "app/LocalizationManager.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(MinutesCounter) {
    FIELDS(Driiin, TextField);
    METHODS(SetTime);
}

void MinutesCounter::SetTime(float secondsToWait) {
    finalTime_ = TimeManager::time() + secondsToWait;
    UpdateText();
}

void MinutesCounter::Stop() {
    finalTime_ = -1;
    minutes_ = 0;
}

int MinutesCounter::GetCurrentMinutes() const {
    return std::max(0, engine::CeilToInt((finalTime_ - TimeManager::time()) / 60));
}

void MinutesCounter::UpdateText() {
    int minutes = GetCurrentMinutes();
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (minutes == minutes_ || !texts) return;
    minutes_ = minutes;
    TextField->SetText(
        engine::Str(minutes, " ", texts->GetLocaleString(minutes == 1 ? "minute_word" : "minutes_word")));
}

void MinutesCounter::OnFrame() {
    if (minutes_ < 1) return;
    UpdateText();
    if (minutes_ > 0) return;
    finalTime_ = -1;
    Driiin.Invoke();
}
