#pragma once
// The player's four strengths as rows of ticks: yellow for his skill, green for what his ball adds. A row has a text
// "name" and, below "stat_tick_active", its ticks.
#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class PlayerStatsIndicatorUI : public engine::Component {
public:
    engine::Ref<engine::SceneObject> accuracy, power, curve, goalkeep;
    engine::Ref<engine::Text> total, info;

    void LocalizeTexts();
    void UpdateSkillsValues();
    // The last yellow tick in a skill's row. `id` is the skill's index in the list of skills. nullptr if there is none.
    engine::SceneObject* GetLastFreeItem(const engine::SceneObject* skill, int id) const;
};
