#pragma once
// Name and flag of the chapter in view. When the chapter changes, the label slides out to the left, and back in.
#include <optional>

#include "app/packages/DynamicImageCacher.h"

class UICareer3DPage;
struct CareerChapterUiData;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class ChapterTitleLabel : public engine::Component, public DynamicImageCacher::IListener {
public:
    engine::Ref<engine::Text> titleText;
    engine::Ref<engine::UIImage> titleImage;
    float movementSpeed = 1;  // units a second

    void Initialize(UICareer3DPage* career3DPageRef);  // the next chapter shows without sliding

    void OnSpriteLoaded(const DynamicImageCacher::SpriteIdentifier& spriteIdentifier) override;
    void OnFrame() override;

private:
    using Chapter = std::shared_ptr<CareerChapterUiData>;

    void RequestFlag(const Chapter& chapter);
    void ShowChapter(const Chapter& chapter);

    engine::Ref<UICareer3DPage> page_;
    std::optional<float> originX_;  // where it rests
    Chapter currentChapter_, loadingChapter_;
    std::shared_ptr<const engine::Sprite> loadedSprite_;
    bool firstTime_ = true;
};
