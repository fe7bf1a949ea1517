#pragma once
// The career's map.
#include "career/CareerManager.h"
#include "engine/scene/Component.h"

class Career3DManager : public engine::Component {
public:
    static Career3DManager* Instance();  // or none

    void RefreshCareerStadiumVisuals();
    void PlaceFriends(const CareerManager::FriendsByStage& friendsProgressData);
    bool isLoaded = false;
    void AbortLoading();
    void EndCareer(bool unload);
    void UpdateCareerUpdateData(CareerManager::Stage stage, bool won, int stars);  // for its next animation
    void OnLinkPrizePopupClosed();
};
