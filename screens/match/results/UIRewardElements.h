#pragma once
// What the results page has behind its figures: title, score and medals. The menus' background holds it.
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UIRewardElements : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfSinglePlayerPoints, tfPointsMulti, tfTitle, tfTitleMultiplayer, tfPlayerPointsLabel;
    engine::Ref<engine::SceneObject> matchPointsMultiGo, matchPointsSingleGo, multiplayerGo, singleplayerGo;

    void SetTitleTexts(bool won);
};
