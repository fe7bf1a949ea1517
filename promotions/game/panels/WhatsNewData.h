#pragma once
#include <optional>
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/PerRun.h"

struct VersionChange {
    int oldValue = 0;
    int newValue = 0;
};

// What has changed since the last run, for the popup that tells what is new.
struct WhatsNewData {
    enum class ActionContinue {
        Close,
        OpenShop,
        OpenCustomize,
        OpenLuckyShot,
        OpenSpinAndWin,
        OpenBalls,
        OpenSkills,
        OpenKits,
        OpenCareer,
        OpenUrl,
        OpenStorePage
    };

    // nullopt until the versions have been read.
    static inline engine::PerRun<std::optional<VersionChange>> clientVersion;  // client version ids
    static inline engine::PerRun<std::optional<VersionChange>> configVersion;
};

// When the popup is shown, and what is in it. The dates are in the player's local time.
struct WhatsNewConfigRulesData {
    int clientMinVersion = 0, clientMaxVersion = 0;
    int configMinVersion = 0, configMaxVersion = 0;
    int playerMinLevel = 0, playerMaxLevel = 0;
    std::optional<engine::DateTime> startDate, endDate;
    bool fadeToBlackBeforeAction = false;
    WhatsNewData::ActionContinue actionContinue = WhatsNewData::ActionContinue::Close;
    bool canClose = false;
    std::string headerPrefabName;
    std::string titleId, descriptionId, buttonId;  // text keys
    std::string updateVersion;
    std::string extraDataElement, extraDataButton;
    float secondsBeforePopupClosing = 0;
    bool showCollectParticles = false;
};

template <>
struct engine::EnumNames<WhatsNewData::ActionContinue> {
    using Action = WhatsNewData::ActionContinue;
    static constexpr EnumName<Action> names[] = {{"Close", Action::Close},
                                                 {"OpenShop", Action::OpenShop},
                                                 {"OpenCustomize", Action::OpenCustomize},
                                                 {"OpenLuckyShot", Action::OpenLuckyShot},
                                                 {"OpenSpinAndWin", Action::OpenSpinAndWin},
                                                 {"OpenBalls", Action::OpenBalls},
                                                 {"OpenSkills", Action::OpenSkills},
                                                 {"OpenKits", Action::OpenKits},
                                                 {"OpenCareer", Action::OpenCareer},
                                                 {"OpenUrl", Action::OpenUrl},
                                                 {"OpenStorePage", Action::OpenStorePage}};
};
