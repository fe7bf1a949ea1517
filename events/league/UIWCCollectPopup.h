#pragma once
// A stage's prize in the league: with the points that it brings the player's country.
#include "events/cups/UISpecialEventCupCollectPopup.h"

class UIWCCollectPopup : public UISpecialEventCupCollectPopup {
public:
    // Set by the scene, for its two layouts
    Label pointsCount, pointsCountNoCup;
    engine::Ref<engine::UIImage> flagImage, flagImageNoCup;

    void OnShow() override;

private:
    void ShowPoints(int points) const;
};
