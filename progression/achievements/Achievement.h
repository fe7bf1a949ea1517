#pragma once
#include <string>
#include <vector>

// An achievement with its levels. Lists are by level.
struct Achievement {
    struct AchiReward {
        int amount = 0;
        bool isHardCurrency = false;  // cash, else coins
    };

    int ID = 0;
    bool hidden = false;
    bool progressBar = false;
    std::string TagTitle, TagDesc;       // text keys
    std::string ActionType;              // the class that counts its steps; empty: none
    std::string ActionData;              // the script that it runs
    std::vector<std::string> AndroidID;  // of the games service; empty: not mirrored
    std::vector<int> LevelIds;
    std::vector<int> LevelObjectives;
    std::vector<AchiReward> AchiRewards;
    int UISortingOrder = 0;
    int minClientVersion = 0;
    int maxClientVersion = 0;  // below 1: no bound

    bool GetIsWithProgress() const { return LevelIds.size() > 1; }
    int GetObjectiveForThisLevel() const;  // the next one to reach; 0: none is left

    int GetLevel() const;  // how many levels are completed
};
