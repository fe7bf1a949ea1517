#pragma once
// Scatters small pictures over its rectangle. They rotate and change colour until they disappear.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class UIImage;
}
template <class T>
class QueuePool;

class ImagesDispatcher : public engine::Component {
public:
    engine::Ref<engine::UIImage> imagePrefab;
    int maxNum = 0;                                                // at once
    float emissionFrequency = 0;                                   // seconds from one to the next
    float lifeSpanBase = 1, lifeSpanVarianceFactor = 0;            // seconds, and how much more or less
    float rotationSpeedBase = 0, rotationSpeedVarianceFactor = 0;  // degrees a second
    bool reflectRotation = false;                                  // half of them turn the other way
    engine::Color initialColor, midColor, FinalColor;
    int updateEveryFrames = 1;

    ImagesDispatcher();
    ~ImagesDispatcher() override;
    void OnCreate() override;
    void OnFrame() override;

private:
    struct ImageData {
        engine::Ref<engine::UIImage> image;
        double startTime;
        float lifeTime, rotationSpeed;
    };
    void Emit(double now);
    bool Age(const ImageData& data, double now) const;  // false when its life is over

    std::unique_ptr<QueuePool<engine::UIImage>> imagesPool_;
    std::vector<ImageData> visibleImages_;
    double nextSpawnAt_ = 0;
    int updateDelay_ = 1;
};
