#include "ui/widgets/InfoBalloonImage.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(InfoBalloonImage) {
    FIELDS(topTriangle, bottomTriangle, topPivot, bottomPivot, content, animation, textUI);
}

static constexpr float kMargin = 12;
static constexpr float kMostWidth = 440;  // of a text: wider ones would leave the screen

void InfoBalloonImage::Setup(const std::string& text, Rect* anchoredObj, SceneObject* parent, Vector2 anchorPivot,
                             Vector2 offset, bool upsideDown) {
    textUI->SetText(text);
    SetMaxWidth(-1);
    futureHide_ = -1;
    anchoredObj_ = anchoredObj;
    anchoredPos_ = {offset.x + anchorPivot.x * anchoredObj->Width(), offset.y - anchorPivot.y * anchoredObj->Height()};
    topTriangle->Owner().SetActive(upsideDown);
    bottomTriangle->Owner().SetActive(!upsideDown);
    tip_ = upsideDown ? topPivot : bottomPivot;
    animation->SetBool("isTop", !upsideDown);
    content->SetPivot({content->Pivot().x, upsideDown ? 1.0f : 0.0f});

    Owner().SetParent(&anchoredObj->Owner());
    Owner().SetLocalScale(Vector3::One());
    if (parent) Owner().SetParent(parent);
    Place();
}

// Puts the tip on the point that the balloon explains.
void InfoBalloonImage::Place() {
    placedSize_ = content->Size();
    engine::Rect anchor = anchoredObj_->LocalRect();
    Vector2 corner{anchor.x, anchor.y + anchor.height};
    Vector3 point = anchoredObj_->Owner().ToWorld(corner + anchoredPos_);
    Owner().SetPosition(Owner().Position() + point - tip_->Owner().Position());
    KeepOnScreen();
}

// Near the screen's edges the bubble moves aside, while the tip stays.
void InfoBalloonImage::KeepOnScreen() {
    const Canvas* canvas = Owner().GetAbove<Canvas>();
    if (!canvas) return;
    auto corners = Rect::Of(canvas->Owner())->WorldCorners();
    float left = Owner().ToLocal(corners[0]).x + kMargin, right = Owner().ToLocal(corners[2]).x - kMargin;
    float start = -content->Pivot().x * content->Width(), end = start + content->Width();
    content->SetAnchoredX(end > right ? right - end : start < left ? left - start : 0);
}

void InfoBalloonImage::OnFrame() {
    if (anchoredObj_ && content->Size() != placedSize_) Place();
    if (futureHide_ >= 0 && TimeManager::time() > futureHide_) Hide();
    if (animation->Current().Is("info_balloon_hidden")) Owner().SetActive(false);
}

void InfoBalloonImage::SetColor(const Color& color) {
    textUI->SetColor(color);
}
void InfoBalloonImage::SetMaxWidth(float width) {
    float most = width < 0 ? kMostWidth : width;
    textUI->Owner().Get<LayoutElement>()->SetPreferredWidth(std::min(textUI->PreferredSize().x, most));
}

// ---- Showing and hiding

void InfoBalloonImage::OnEnable() {
    animation->Play("info_balloon_show", 0, 0);
    PlaySwishSound();
}

void InfoBalloonImage::Hide(float delay) {
    futureHide_ = delay > 0 ? TimeManager::time() + delay : -1;
    if (delay > 0) return;
    animation->Play("info_balloon_hide", 0, 0);
    PlaySwishSound();
}

void InfoBalloonImage::OnDisable() {
    Owner().SetActive(false);  // otherwise it would come back with a page that was hidden
    onDisable.Invoke(this);
}

void InfoBalloonImage::PlaySwishSound() const {
    const UIRoot* screens = UIRoot::Instance();
    if (screens && screens->BecomeVipPanel.IsActive()) return;
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlaySound("swish", false);
}
