#pragma once
// Small types of the career. They are here so that headers needn't include a whole class for them. Some classes have
// aliases, such as CareerManager::CareerStarsData.
#include <string>

#include "engine/base/EnumNames.h"

enum class CareerStageTypes { single, multi };      // single: a mini-game; multi: a match in a tier
enum class CareerPrizeTypes { none, link, final };  // link: between two stages; final: on a stage
enum class CareerStarsRewardType { score, time };
enum class CareerStarsType { bronze, silver, gold };

struct CareerStarsData {
    CareerStarsRewardType rewardType = CareerStarsRewardType::score;
    CareerStarsType type = CareerStarsType::bronze;
    int value = 0;  // the score that earns the star
};

struct CareerPrizeData {
    std::string prizeID;
    std::string purchaseType;  // "coins", "cash", "bag", "skill" ...
    int purchaseID = 0;
};

enum class Rate { None, LowRate, MedRate, HighRate, Always };
enum class StagePackage { Local, External, ExternalAutoDownloadWifi, ExternalAutoDownloadAlways };

template <>
struct engine::EnumNames<CareerStageTypes> {
    static constexpr EnumName<CareerStageTypes> names[] = {{"single", CareerStageTypes::single},
                                                           {"multi", CareerStageTypes::multi}};
};
template <>
struct engine::EnumNames<CareerPrizeTypes> {
    static constexpr EnumName<CareerPrizeTypes> names[] = {
        {"none", CareerPrizeTypes::none}, {"link", CareerPrizeTypes::link}, {"final", CareerPrizeTypes::final}};
};
template <>
struct engine::EnumNames<Rate> {
    static constexpr EnumName<Rate> names[] = {{"None", Rate::None},
                                               {"LowRate", Rate::LowRate},
                                               {"MedRate", Rate::MedRate},
                                               {"HighRate", Rate::HighRate},
                                               {"Always", Rate::Always}};
};
template <>
struct engine::EnumNames<StagePackage> {
    static constexpr EnumName<StagePackage> names[] = {
        {"Local", StagePackage::Local},
        {"External", StagePackage::External},
        {"ExternalAutoDownloadWifi", StagePackage::ExternalAutoDownloadWifi},
        {"ExternalAutoDownloadAlways", StagePackage::ExternalAutoDownloadAlways}};
};
