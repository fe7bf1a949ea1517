#pragma once
// For a while after a match, an opponent who isn't a friend may be shown with another level than his own. The
// difference depends on the gap between the two players. A lowered level returns gradually to the real one. Times are
// Unix seconds.
#include <optional>
#include <string>
#include <string_view>

#include "app/LevelPerceptionConfiguration.h"
#include "core/Manager.h"
#include "engine/base/OrderedMap.h"

class LevelPerceptionManager : public Manager<LevelPerceptionManager> {
public:
    using Configuration = LevelPerceptionConfiguration;
    using LevelRange = Configuration::LevelRange;
    using LevelSpan = Configuration::LevelSpan;

    struct Data {
        std::string playerId;
        int realLevel = 0;  // the level that he had in the match
        int variation = 0;  // added to it
        int utsMatch = 0;

        std::string Serialize() const;  // "id:level,variation,time"
        static std::optional<Data> Deserialize(std::string_view text);
        bool IsMoreRecent(const Data& other) const { return utsMatch >= other.utsMatch; }
    };

    static constexpr const char* PP_LEVEL_PERCEPTION_ALTERED_USER_KEY = "pp_level_perception_auk";

    // `referenceLevel` is the player's own. True when the opponent's level is altered from now on.
    bool OnMatchWithPlayer(const std::string& playerId, int playerLevel, int referenceLevel);
    void RemovePlayer(const std::string& playerId);
    int GetVisiblePlayerLevel(const std::string& playerId, int currentLevel) const;

    void Initialize();
    void LoadConfigFromFile();
    void SetConfiguration(Configuration configuration);
    void LoadPlayerPref();
    void SavePlayerPrefs() const;

    bool IsExpiring(const Data& data) const;
    const LevelRange* GetLevelRangeForLevel(int level) const;
    static std::string ToString(const LevelSpan& span);
    static std::string ToString(const LevelRange& range);
    static int GetVariation(const LevelRange& range, int levelDifference);
    bool GeneratePlayerData(const std::string& playerId, int playerLevel, int referenceLevel, Data& data) const;
    // What to add to the level that the opponent had at the match.
    int LevelInterpolationLogic(int currentLevel, int currentTime, int originalLevel, int variation, int variationTime,
                                int remaining) const;

    void OnCreate() override { Initialize(); }

private:
    bool IsAliveRecord(const Data& data) const;

    Configuration config_;
    engine::OrderedMap<std::string, Data> records_;  // by player id
};
