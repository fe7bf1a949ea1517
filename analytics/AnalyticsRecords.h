#pragma once
// What VazizoAnalyticsEvents collects for an event before it posts it. Times are real seconds since the game's start.
#include <optional>
#include <string>

#include "engine/base/Json.h"
#include "events/cups/CupEventData.h"

struct MatchMakingRecord {
    bool isFreeKicks = false;
    bool isRematch = false;
    int tierId = 0;
    double startTime = 0;
    std::string matchId;
    std::optional<std::string> botMotivation;  // why the opponent is a bot, if he is
};

struct MatchRecord {
    struct Side {
        int shots = 0, tricks = 0;
        int goals = 0, misses = 0, wallHits = 0, targetHits = 0, targetMisses = 0;
        int saves = 0;
        float strengthOfShots = 0, strengthOfGoals = 0, strengthOfMisses = 0, strengthOfSaved = 0;  // sums
    };

    struct KeeperMistakes {
        int tooEarly = 0, tooLate = 0, tooHigh = 0, tooLow = 0, wrongDirection = 0;
    };

    bool isRunning = false;
    bool isAgainstBot = false;
    std::string gameType;
    int tierId = 0;
    double startTime = 0;
    int replays = 0;
    Side player, opponent;
    KeeperMistakes keeper;
    engine::JsonList specialMoves;

    Side& Of(bool isPlayer) { return isPlayer ? player : opponent; }
};

struct TutorialRecord {
    int wrongShots = 0;
    bool paidToOpen = false;
    std::string matchResult = "none";
};

struct ShopVisitRecord {
    bool isOpen = false;
    std::string button = "other";  // the one that opened the shop
    bool buttonHadMark = false;
    std::string cameFrom, section;
    double startTime = 0;
    bool dealsChanged = false;
    engine::JsonList dealsViewed;
    std::string dealBeingBought;
    engine::JsonList dealsBought, purchases;
};

struct CustomizationRecord {
    std::string category, cameFrom;
    double startTime = 0;
};

struct FriendsRecord {
    int friends = 0, invitable = 0;
    std::string loginPlacement = "none";
    std::string challengePlacement;
    bool statusFromNotification = false;
    bool giftVisitHadAction = false;
};

struct VideoRecord {
    bool popupWasShown = false;
    int progressiveStep = 0;
};

struct AnalyticsRecords {
    bool isPaying = false;
    MatchMakingRecord matchMaking;
    MatchRecord match;
    std::optional<double> practiceStartTime;
    TutorialRecord tutorial;
    ShopVisitRecord shop;
    std::optional<CustomizationRecord> customization;
    FriendsRecord friends;
    VideoRecord video;
    CupEventData cupEvent;
};
