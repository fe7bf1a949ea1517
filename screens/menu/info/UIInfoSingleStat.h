#pragma once
// One skill: what it does, its level, and how many cards the next level needs.
#include <memory>
#include <string>

#include "ui/UIWindow.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

struct Skill;

class UIInfoSingleStat : public UIWindow {
public:
    engine::Ref<engine::Text> tfTitle, tfDescr, tfLevel, tfLevelUpDescr;
    engine::Ref<engine::UIImage> bgTitle, icon;

    void OnShow(std::shared_ptr<Skill> skill);
    static std::string LevelUpText(const Skill& skill);
};
