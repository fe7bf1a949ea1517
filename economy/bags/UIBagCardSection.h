#pragma once
// A row of cards: how many premium or VIP cards a bag is sure to hold.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

struct BagData;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIBagCardSection : public engine::Component {
public:
    // Common, premium, VIP.
    static constexpr engine::Color cardColors[] = {
        {0, 0, 0, 0}, {0.5568628f, 0.8784314f, 0.99607843f, 1}, {0.99215686f, 0.8627451f, 0, 1}};

    // Set by the scene
    std::vector<engine::Ref<engine::UIImage>> cardIcons, cardGlows;  // one of each per card
    engine::Ref<engine::Text> tfAmount, tfDesc;

    void Setup(const BagData& data, bool vip);
};
