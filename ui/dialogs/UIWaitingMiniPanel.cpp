#include "ui/dialogs/UIWaitingMiniPanel.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/Show.h"

DESCRIBE(UIWaitingMiniPanel, UIWindow) {
    FIELDS(tfFeedback, loadingIcon);
    METHODS(OnShow);
    type.Method("OnHide", static_cast<void (Self::*)(const std::string&)>(&Self::OnHide));
}

void UIWaitingMiniPanel::OnShow(const std::string& str, int priority) {
    if (!messages_.empty() && tfFeedback->GetText() == str) return;
    ClearMsg(str);
    messages_.push_back({str, priority});
    if (!HasPriority(priority)) return;
    tfFeedback->SetText(str);
    angle_ = 0;
    Enter();
}

void UIWaitingMiniPanel::OnHide(const std::string& str) {
    ClearMsg(str);
    if (std::string next = GetHighestPriorityMsg(); !next.empty())
        tfFeedback->SetText(next);
    else
        Close();
}

void UIWaitingMiniPanel::OnHide() {
    ClearAllMsg();
    Close();
}

bool UIWaitingMiniPanel::HasPriority(int priority) const {
    return std::none_of(messages_.begin(), messages_.end(),
                        [&](const Message& message) { return message.priority > priority; });
}

std::string UIWaitingMiniPanel::GetHighestPriorityMsg() const {
    const Message* highest = nullptr;
    for (const Message& message : messages_)
        if (message.priority >= (highest ? highest->priority : 0)) highest = &message;
    return highest ? highest->text : std::string();
}

void UIWaitingMiniPanel::ClearMsg(const std::string& str) {
    std::erase_if(messages_, [&](const Message& message) { return message.text == str; });
}

void UIWaitingMiniPanel::OnFrame() {
    angle_ += engine::Time::UnscaledDelta() * 250;
    if (!loadingIcon) return;
    loadingIcon->SetLocalAngles({0, 0, -angle_});
    const UIIngamePage* page = GameplayManager::Page();
    Show(loadingIcon->Parent(), !page || !page->IsCallingOut());  // the match shows its announcements in the same place
}
