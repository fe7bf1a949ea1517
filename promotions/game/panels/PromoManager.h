#pragma once
// The layer of promotions below the game's own.
class PromoManager {
public:
    static void RemoveAllPromoPanels();
};
