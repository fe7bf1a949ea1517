#include "ui/widgets/InfoBalloonShower.h"

#include "engine/ui/RectTransform.h"
#include "ui/widgets/InfoBalloonImage.h"
#include "ui/widgets/InfoBalloonSprite.h"

using namespace engine;

static const auto type = Describe<InfoBalloonShower>("InfoBalloonShower")
                             .Field("imagePrefab", &InfoBalloonShower::imagePrefab)
                             .Field("spritePrefab", &InfoBalloonShower::spritePrefab);

template <class Balloon>
Balloon* InfoBalloonShower::Take(std::vector<Ref<Balloon>>& pool, const std::string& prefab) {
    std::erase_if(pool, [](const Ref<Balloon>& balloon) { return !balloon; });  // gone with the page that they were on
    if (!pool.empty()) {
        Balloon* balloon = pool.front();
        pool.erase(pool.begin());
        return balloon;
    }
    Balloon* balloon = World::Clone(prefab, &Owner())->template Get<Balloon>();
    balloon->onDisable.Add([&pool](Balloon* free) { pool.push_back(free); });
    return balloon;
}

InfoBalloonImage* InfoBalloonShower::ShowUiInfoBalloon(const std::string& text, RectTransform* anchoredObj,
                                                       SceneObject* parent, Vector2 anchorPivot, Vector2 offset,
                                                       bool upsideDown) {
    InfoBalloonImage* balloon = Take(imageBalloonPool_, imagePrefab);
    balloon->Owner().SetActive(true);
    balloon->Setup(text, anchoredObj, parent, anchorPivot, offset, upsideDown);
    return balloon;
}

InfoBalloonSprite* InfoBalloonShower::ShowSpriteInfoBalloon(const std::string& text, const Vector3& worldPos,
                                                            bool upsideDown) {
    InfoBalloonSprite* balloon = Take(spriteBalloonPool_, spritePrefab);
    balloon->Setup(text, worldPos, upsideDown);
    return balloon;
}
InfoBalloonSprite* InfoBalloonShower::ShowSpriteInfoBalloon(const std::string& text, const Renderer& anchoredObj,
                                                            const Vector3& anchorPivot, const Vector3& offset,
                                                            bool upsideDown) {
    InfoBalloonSprite* balloon = Take(spriteBalloonPool_, spritePrefab);
    balloon->Setup(text, anchoredObj, anchorPivot, offset, upsideDown);
    return balloon;
}
