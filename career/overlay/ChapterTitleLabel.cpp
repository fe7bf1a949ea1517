#include "career/overlay/ChapterTitleLabel.h"

#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

using namespace engine;

DESCRIBE(ChapterTitleLabel) {
    type.Needs<RectTransform>();
    FIELDS(titleText, titleImage, movementSpeed);
}

void ChapterTitleLabel::Initialize(UICareer3DPage* career3DPageRef) {
    if (!originX_) originX_ = Get<RectTransform>()->AnchoredPosition().x;
    firstTime_ = true;
    currentChapter_ = loadingChapter_ = nullptr;
    page_ = career3DPageRef;
}

void ChapterTitleLabel::OnFrame() {
    const Chapter target = page_ ? page_->GetCurrentVisualizedChapter() : nullptr;
    if (!target) currentChapter_ = loadingChapter_ = nullptr;
    if (auto* group = Get<CanvasGroup>()) group->SetAlpha(currentChapter_ ? 1 : 0);
    if (!target) return;

    RectTransform& strip = *Get<RectTransform>();
    const float x = strip.AnchoredPosition().x, step = movementSpeed * TimeManager::deltaTime();
    if (target == currentChapter_) {
        if (x < *originX_) strip.SetAnchoredX(std::min(x + step, *originX_));
        return;
    }
    if (target != loadingChapter_) RequestFlag(target);
    if (std::exchange(firstTime_, false) || x <= *originX_ - strip.Width())
        ShowChapter(target);
    else
        strip.SetAnchoredX(x - step);
}

void ChapterTitleLabel::RequestFlag(const Chapter& chapter) {
    loadingChapter_ = chapter;
    loadedSprite_ =
        Sprite::Exists(chapter->FlagUiId) ? Sprite::Find(chapter->FlagUiId) : nullptr;  // until another is loaded
    DynamicImageCacher::Get()->StopAllRequests(*this);
    DynamicImageCacher::Get()->LoadSpriteWithID(*this, chapter->FlagUiId);
}

void ChapterTitleLabel::ShowChapter(const Chapter& chapter) {
    currentChapter_ = chapter;
    if (auto* group = Get<CanvasGroup>()) group->SetAlpha(1);
    titleText->SetText(Translate(chapter->TextUiId));
    if (loadedSprite_) titleImage->SetSprite(loadedSprite_);
}

void ChapterTitleLabel::OnSpriteLoaded(const DynamicImageCacher::SpriteIdentifier& spriteIdentifier) {
    loadedSprite_ = spriteIdentifier.sprite;
    if (currentChapter_ == loadingChapter_) titleImage->SetSprite(loadedSprite_);
}
