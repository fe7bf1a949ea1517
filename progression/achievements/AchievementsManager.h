#pragma once
// The achievements of the current user.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

struct Achievement;

class AchievementsManager : public engine::Component {
public:
    using Achievements = std::vector<std::shared_ptr<Achievement>>;

    static AchievementsManager* Instance();

    // Keeps those for this client version that something can count.
    void Initialize(int clientVersion, const std::string& userId, const Achievements& achievements);
    const std::string& GetUserIdForPlayerPref() const { return userIdForPlayerPref; }

    Achievements GetAchievementsListCopy(bool includeHidden) const;  // in the order of the page
    Achievements GetLatestAchievements() const;                      // the last few that the player got, oldest first

    void OnCreate() override;

private:
    std::string userIdForPlayerPref;  // begins the keys of what is stored
    Achievements achievements_;
};
