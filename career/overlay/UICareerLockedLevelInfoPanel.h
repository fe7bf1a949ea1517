#pragma once
// Shows which player level a stage requires, with the number between the two halves of a sentence.
#include <memory>

#include "ui/UIWindow.h"

struct CareerStageData;
namespace engine {
class Text;
}

class UICareerLockedLevelInfoPanel : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfReachLevelPrefix, tfReachLevelPostFix, tfLevel;
    engine::Ref<engine::SceneObject> rootGo;  // holds the sentence

    void OnShow(std::shared_ptr<CareerStageData> stageData);
};
