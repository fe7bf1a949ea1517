#include "engine/ui/UIParts.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/Mask.h"

namespace engine {

void UIParts::Add(Component& component) {
    auto take = [&]<class T>(Ref<T>& slot) {
        if (T* part = dynamic_cast<T*>(&component); part && !slot) slot = part;
    };
    if (auto* graphic = dynamic_cast<Graphic*>(&component)) graphics.emplace_back(graphic);
    take(group);
    take(mask);
    take(canvas);
    take(control);
    if (auto* controller = dynamic_cast<LayoutController*>(&component)) {
        arranges = true;
        arrangesChildren |= controller->ArrangesChildren();
    }
    hearsOfSize |= dynamic_cast<SizeListener*>(&component) != nullptr;
}

}  // namespace engine
