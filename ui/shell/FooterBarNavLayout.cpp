#include "ui/shell/FooterBarNavLayout.h"

#include "app/settings/GameFeatureFlags.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "ui/shell/FooterBar.h"
#include "ui/text/RtlTextEx.h"

using engine::RectTransform;
using engine::SceneObject;

// Fills the parent's width from share `from` to share `to`, counted from the side where reading begins.
static void Stretch(const SceneObject& object, float from, float to, bool rtl) {
    RectTransform* rect = RectTransform::Of(object);
    if (!rect) return;
    rect->SetAnchors({rtl ? 1 - to : from, 0}, {rtl ? 1 - from : to, 1});
    rect->SetOffsetMin({});
    rect->SetOffsetMax({});
}

void FooterBarNavLayout::Apply(FooterBar* footer) {
    if (!footer || !footer->BtnMain || !footer->BtnCustomize || !footer->BtnShop) return;
    SceneObject* left = footer->BtnMain->Owner().Parent();
    SceneObject* right = footer->BtnCustomize->Owner().Parent();
    if (!left || !right || left == right) return;
    bool hidden = GameFeatureFlags::FriendsNavButtonDisabled(), rtl = RtlTextEx::IsCurrentLanguageRtl();
    float middle = hidden ? 1.0f / 3 : 0.5f;
    Stretch(*left, 0, middle, rtl);
    Stretch(*right, middle, 1, rtl);
    Stretch(footer->BtnMain->Owner(), 0, hidden ? 1 : 0.5f, rtl);
    Stretch(footer->BtnCustomize->Owner(), 0, 0.5f, rtl);
    Stretch(footer->BtnShop->Owner(), 0.5f, 1, rtl);
    if (footer->BtnFriend) {
        footer->BtnFriend->Owner().SetActive(!hidden);
        Stretch(footer->BtnFriend->Owner(), 0.5f, 1, rtl);
    }
    if (SceneObject* line = left->FindChild("VerticalLine")) line->SetActive(!hidden);
    if (SceneObject* line = footer->Owner().FindChild("VerticalLine")) {
        RectTransform* rect = RectTransform::Of(*line);
        float at = rtl ? 1 - middle : middle;
        rect->SetAnchors({at, rect->AnchorMin().y}, {at, rect->AnchorMax().y});
    }
}
