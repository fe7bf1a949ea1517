#include "events/progress/SpecialEventProgressUI.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

DESCRIBE(SpecialEventProgressUI) {
    FIELDS(anim, active, placeholder, activeNormal, activeVip);
}
