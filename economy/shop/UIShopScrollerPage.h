#pragma once
// The shop.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIRoyaleScroller;

class UIShopScrollerPage : public engine::Component {
public:
    static inline engine::PerRun<std::string> areaToBeShownAtStartup;  // the section that it opens at: "Pom", "Kits" …
    static inline engine::PerRun<bool> shopOpenedFromFooter;

    void ScrollTo(const std::string& section);

    engine::Ref<UIRoyaleScroller> shopScroller;
    void OnBagBought();  // leaves for the bag page
    void OnShow();
};
