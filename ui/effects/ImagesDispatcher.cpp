#include "ui/effects/ImagesDispatcher.h"

#include "core/pool/QueuePool.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

using engine::Random;
using engine::Vector2;

DESCRIBE(ImagesDispatcher) {
    FIELDS(imagePrefab, maxNum, emissionFrequency, lifeSpanBase, lifeSpanVarianceFactor, rotationSpeedBase,
           rotationSpeedVarianceFactor, reflectRotation, initialColor, midColor, FinalColor, updateEveryFrames);
}

ImagesDispatcher::ImagesDispatcher() = default;
ImagesDispatcher::~ImagesDispatcher() = default;

void ImagesDispatcher::OnCreate() {
    imagesPool_ = std::make_unique<QueuePool<engine::UIImage>>(*imagePrefab, &Owner(), maxNum);
    nextSpawnAt_ = engine::Time::Now();
}

void ImagesDispatcher::OnFrame() {
    if (--updateDelay_ > 0) return;
    updateDelay_ = updateEveryFrames;
    const double now = engine::Time::Now();
    if (now >= nextSpawnAt_ && static_cast<int>(visibleImages_.size()) < maxNum) Emit(now);
    for (size_t i = visibleImages_.size(); i-- > 0;) {
        if (Age(visibleImages_[i], now)) continue;
        imagesPool_->ReleaseItem(visibleImages_[i].image);
        visibleImages_.erase(visibleImages_.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

void ImagesDispatcher::Emit(double now) {
    Random& random = Random::Shared();
    engine::UIImage* image = imagesPool_->GetItemFromPool();
    const engine::RectTransform& room = *engine::RectTransform::Of(Owner());
    const float x = random.Value(), y = random.Value();
    image->Owner().SetLocalPosition((Vector2(x, y) - room.Pivot()) * room.Size());
    image->Owner().SetLocalScale(engine::Vector3::One());
    image->Owner().SetLocalAngles({0, 0, random.Range(0.0f, 360.0f)});
    image->SetColor(initialColor);
    const float lifeTime = lifeSpanBase + random.Range(-1.0f, 1.0f) * lifeSpanVarianceFactor;
    const float side = reflectRotation ? engine::Sign(random.Range(-1.0f, 1.0f)) : 1;
    const float speed = side * rotationSpeedBase + random.Range(-1.0f, 1.0f) * rotationSpeedVarianceFactor;
    visibleImages_.push_back({image, now, lifeTime, speed});
    nextSpawnAt_ = now + emissionFrequency;
}

bool ImagesDispatcher::Age(const ImageData& data, double now) const {
    const float age = now - data.startTime, half = data.lifeTime / 2;
    if (age >= data.lifeTime) return false;
    data.image->Owner().Rotate({0, 0, data.rotationSpeed * engine::Time::Delta()});
    data.image->SetColor(age < half ? Lerp(initialColor, midColor, age / half)
                                    : Lerp(midColor, FinalColor, (age - half) / half));
    return true;
}
