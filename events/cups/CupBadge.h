#pragma once
// The player's picture beside the badge of a cup, as his profile will show them.
#include "events/types.h"

class UISliderElement;
struct SpecialEventDataSO;
namespace engine {
class UIImage;
}

// Each pointer may be nullptr.
void ShowCupBadge(engine::UIImage* avatar, UISliderElement* badge, const SpecialEventDataSO* design,
                  SpecialEventCup cup);
