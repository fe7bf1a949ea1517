#pragma once
// Shows what the player has just got. Open it with UIRoot::ShowAcquisitionFeedback.
#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}

class UIAcquisitionFeedbackPopup : public engine::Component {
public:
    std::function<void()> extracallback;  // when it is closed

    // For the next OnShow
    void Setup(const std::string& title, const std::string& descr, int productIdx, bool isBag);
    void Setup(const std::string& title, const std::string& descr, int amount, bool isGold, int productIdx,
               bool updateWallet, bool forLuckyShot);
    void SetCustomExtra(const std::string& customAmountDesc, std::shared_ptr<const engine::Sprite> itemSprite);
};
