#pragma once
// Makes the crowd cheer for the side that it favours, but not too often, and lets its groups sit down again one after
// another. It is part of the stadium's scene, and runs on engine::Time.
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Routine.h"

namespace engine {
class Texture;
}
class CrowdUVTileAnimationController;

class CrowdManager : public Manager<CrowdManager> {
public:
    enum class PublicFavour { Player, Opponent };
    // For stadiums with several sets of crowd textures; none has them.
    struct TextureSet {
        std::string setName;
        std::vector<std::shared_ptr<engine::Texture>> textures;
    };
    struct CrowdTexture {
        std::string materialTextName = "Texture";
        std::vector<TextureSet> textureArrayList;
    };

    bool crowdEnabled = true;
    PublicFavour publicFavour = PublicFavour::Player;
    float minTimeBetweenExultations = 5;     // seconds, like all times here
    float blueTargetExultationTime = 12;     // this long after a cheer, they also cheer for a hit that isn't perfect
    bool autoControlEndOfExultation = true;  // else each group sits down when its animation is over
    float exultationBaseDuration = 3;        // until the first group sits down
    bool endOfExultationIntervalRandomized = true;
    float endOfExultationIntervalRange = 0.05f;  // from one group to the next; at random down to half of it

    void Exult();
    void OnGameStarted() { Exult(); }
    void OnGameEnded(bool win);
    void OnPlayerScored();  // cheers no matter how recent the last cheer was
    void OnOpponentScored();
    void OnPlayerHitTarget(bool perfectShot) { OnTargetHit(PublicFavour::Player, perfectShot); }
    void OnOpponentHitTarget(bool perfectShot) { OnTargetHit(PublicFavour::Opponent, perfectShot); }
    void ResetValues();  // as if it had just cheered

    // False when that changes nothing.
    bool Subscribe(CrowdUVTileAnimationController& group);
    bool Unsubscribe(CrowdUVTileAnimationController& group);

    void OnEnable() override { StartSittingDown(); }
    void OnDisable() override { sittingDown_.Stop(); }
    void OnApplicationFocus(bool focused) override;

private:
    void OnTargetHit(PublicFavour side, bool perfectShot);
    bool HasRested(float seconds) const;
    void StartSittingDown();
    engine::Routine SitDownInTurn();
    bool SitNextGroupDown();

    std::vector<engine::Ref<CrowdUVTileAnimationController>> allCrowdUVTileAnimationControllers_;
    double lastExultation_ = 0;
    engine::RoutineHandle sittingDown_;
    std::deque<double> endOfExultationTime_;  // one for each group that stands
};

template <>
struct engine::EnumNames<CrowdManager::PublicFavour> {
    static constexpr EnumName<CrowdManager::PublicFavour> names[] = {
        {"Player", CrowdManager::PublicFavour::Player}, {"Opponent", CrowdManager::PublicFavour::Opponent}};
};
