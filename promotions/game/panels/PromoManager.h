#pragma once
#include <string>

// The layer of promotions below the game's own: panels that are registered by name.
class PromoManager {
public:
    static void ShowPromoPanel(const std::string& name);
    static void HideActivePromoPanel();
    static void RemoveAllPromoPanels();
};
