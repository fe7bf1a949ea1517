#include "ui/dialogs/UIToastItem.h"

#include <algorithm>
#include <utility>

#include "app/LocalizationManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

using engine::Color;

DESCRIBE(UIToastItem) {
    type.Needs<engine::ClipPlayer>();
    FIELDS(textShower, autoDisable, stringLenthForLongDuration);
}

void UIToastItem::ShowToast(const std::string& id, const std::string& text) {
    Add({id, text, Color::White()});
}

void UIToastItem::ShowToast(const std::string& id, const Color& color, const std::string& text) {
    Add({id, text, color});
}

void UIToastItem::ShowToast(const std::string& id, const Color& color, const Color& outlineColor,
                            const std::string& text) {
    Add({id, text, color, true, outlineColor});
}

bool UIToastItem::HasScheduledToast(std::string_view id) const {
    return std::any_of(queue_.begin(), queue_.end(), [&](const ToastData& toast) { return toast.id == id; });
}

void UIToastItem::Add(ToastData toast) {
    if (toast.id.empty() || HasScheduledToast(toast.id)) return;
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (toast.text.empty() && texts) toast.text = texts->GetLocaleString(toast.id);
    queue_.push_back(std::move(toast));
    Owner().SetActive(true);
}

void UIToastItem::OnDisable() {
    queue_.clear();
    isShowing_ = false;
}

void UIToastItem::OnFrame() {
    auto* player = Get<engine::ClipPlayer>();
    if (isShowing_) {
        if (player->IsPlaying(SHOW_ANIM) || player->IsPlaying(SHOWSLOW_ANIM)) return;
        isShowing_ = false;
        queue_.erase(queue_.begin());
        player->Play(HIDE_ANIM);
    } else if (!queue_.empty()) {
        Show(queue_.front());
    } else if (autoDisable) {
        Owner().SetActive(false);
    }
}

void UIToastItem::Show(const ToastData& toast) {
    textShower->SetText(toast.text);
    textShower->SetColor(toast.color);
    textShower->SetOutlineWidth(toast.useOutline ? 0.4f : 0.0f);
    textShower->SetOutlineColor(toast.outlineColor);
    bool isLong = engine::Utf16Length(toast.text) >= stringLenthForLongDuration;
    Get<engine::ClipPlayer>()->Play(isLong ? SHOWSLOW_ANIM : SHOW_ANIM);
    isShowing_ = true;
}
