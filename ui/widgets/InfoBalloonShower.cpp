#include "ui/widgets/InfoBalloonShower.h"

#include "engine/ui/RectTransform.h"
#include "ui/widgets/InfoBalloonImage.h"
#include "ui/widgets/InfoBalloonSprite.h"

using namespace engine;

DESCRIBE(InfoBalloonShower) {
    FIELDS(imagePrefab, spritePrefab);
}

// The one that has been free for the longest time, or nullptr.
template <class Balloon>
static Balloon* TakeFrom(std::vector<Ref<Balloon>>& pool) {
    std::erase_if(pool, [](const Ref<Balloon>& balloon) { return !balloon; });  // destroyed with their page
    if (pool.empty()) return nullptr;
    Balloon* balloon = pool.front();
    pool.erase(pool.begin());
    return balloon;
}

InfoBalloonImage* InfoBalloonShower::GetImageBallonFromPool() {
    if (InfoBalloonImage* balloon = TakeFrom(imageBalloonPool_)) return balloon;
    auto* balloon = World::Clone(imagePrefab, &Owner())->Get<InfoBalloonImage>();
    balloon->onDisable.Add(this, &InfoBalloonShower::OnImageBalloonDisable);
    return balloon;
}
InfoBalloonSprite* InfoBalloonShower::GetSpriteBallonFromPool() {
    if (InfoBalloonSprite* balloon = TakeFrom(spriteBalloonPool_)) return balloon;
    auto* balloon = World::Clone(spritePrefab, &Owner())->Get<InfoBalloonSprite>();
    balloon->onDisable.Add(this, &InfoBalloonShower::OnSpriteBalloonDisable);
    return balloon;
}

void InfoBalloonShower::OnImageBalloonDisable(InfoBalloonImage* balloon) {
    imageBalloonPool_.push_back(balloon);
}
void InfoBalloonShower::OnSpriteBalloonDisable(InfoBalloonSprite* balloon) {
    spriteBalloonPool_.push_back(balloon);
}

InfoBalloonImage* InfoBalloonShower::ShowUiInfoBalloon(const std::string& text, RectTransform* anchoredObj,
                                                       SceneObject* parent, Vector2 anchorPivot, Vector2 offset,
                                                       bool upsideDown) {
    InfoBalloonImage* balloon = GetImageBallonFromPool();
    balloon->Owner().SetActive(true);
    balloon->Setup(text, anchoredObj, parent, anchorPivot, offset, upsideDown);
    return balloon;
}

InfoBalloonSprite* InfoBalloonShower::ShowSpriteInfoBalloon(const std::string& text, const Vector3& worldPos,
                                                            bool upsideDown) {
    InfoBalloonSprite* balloon = GetSpriteBallonFromPool();
    balloon->Setup(text, worldPos, upsideDown);
    return balloon;
}
InfoBalloonSprite* InfoBalloonShower::ShowSpriteInfoBalloon(const std::string& text, const Renderer& anchoredObj,
                                                            const Vector3& anchorPivot, const Vector3& offset,
                                                            bool upsideDown) {
    InfoBalloonSprite* balloon = GetSpriteBallonFromPool();
    balloon->Setup(text, anchoredObj, anchorPivot, offset, upsideDown);
    return balloon;
}
