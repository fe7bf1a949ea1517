#pragma once
// The weather of matches and of the career's map: what falls from the sky, its sound, and what it does to materials.
// The light that goes with it is the stadium's (TimeOfDay).
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "stage/weather/MaterialParam.h"
#include "stage/weather/types.h"

namespace engine {
class Camera;
}
struct WeatherAffectedMaterialData;

class WeatherManager : public engine::Component {
public:
    using WeatherType = ::WeatherType;
    using MaterialParam = ::MaterialParam;
    using ParamType = MaterialParam::ParamType;
    using OperationType = MaterialParam::OperationType;
    using MaterialVariation = ::MaterialVariation;
    using SkyColorByWeather = ::SkyColorByWeather;
    using StadiumWP = ::StadiumWP;

    struct WeatherMaterial {  // how each weather changes the materials of a category
        std::string category;
        std::vector<MaterialVariation> materialVariations;
    };
    struct AutomatedMaterial {
        std::shared_ptr<engine::Material> material;
        std::string category;
    };
    struct WeaterEffect {
        engine::Ref<engine::SceneObject> obj;
        bool activeOnLowPerf = false;  // shown on weaker devices too
        bool disableOnMatchEnd = false;
        int rateOverTimeHighPerf = 0, rateOverTimeLowPerf = -1;  // particles a second; a low rate of -1: as authored
        bool changeTransform = false;                            // it moves with the strikers, and points down
        float yPos = 0;
        float distFromStriker = 0, distFromGoalkeeper = 0;  // metres in front of the player in that role
        engine::Vector3 extraRotation;
    };
    struct WeatherEffctGroup {
        WeatherType weatherType = WeatherType::Sunny;
        std::vector<WeaterEffect> effects;
    };

    static WeatherManager* Instance();  // the first one

    // Set by the configuration
    float CareerUpdateInterval = 8;                            // hours between two changes on the career's map
    engine::OrderedMap<int, std::vector<StadiumWP>> CareeWPS;  // by chapter, or special event
    int minLevel = 4;                                          // the player level from which that weather changes
    // Which weather to use instead of an unknown one. Kept until the game ends.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::string>> weatherNameFallbacks;

    // Set by the scene
    std::vector<engine::Ref<engine::SceneObject>> autoConfigurableCharacters, autoConfigurableBalls;
    std::vector<WeatherMaterial> weatherMaterials;
    std::vector<AutomatedMaterial> automatedMaterials;
    std::vector<WeatherEffctGroup> weatherEffectGroups;

    static WeatherType WeatherFromString(std::string_view name);  // Sunny for unknown names
    // Sorts the list, the least likely first. If its chances add up to less than 100, the rest is sunny.
    static WeatherType GetWeatherTypeFromRandomList(std::vector<StadiumWP>& list);
    static WeatherType WeatherOfChapter(int chapterId);  // as the career's map has chosen it at random

    WeatherType GetWeatherType() const { return currentWeatherType_; }
    void SetWeatherType(WeatherType weather);  // leaves kits and balls as they are
    void ResetWeather();                       // sunny, kits and balls too
    // For calls by name ("SetWeatherType"). Also sets up kits and balls, and moves the effects to the striker.
    void ChangeWeather(std::string_view name);

    void SetupSkyColors(std::vector<SkyColorByWeather> colors);
    // Without a weather, for the current one.
    void SetupMaterialForWeather(engine::Material* material, std::string_view category,
                                 std::optional<WeatherType> weather = {}) const;
    // With `onlyOverride`, this only applies a kit's own variation for sunny weather, and only if it is sunny.
    void SetupAutoConfigurableCharacters(bool onlyOverride);
    void SetupCharacterWeatherAffectedMaterial(WeatherAffectedMaterialData& data, bool onlyOverride) const;
    void SetupAutoConfigurableBalls();

    // Without `displace`, the effects come right over the striker.
    void OnPlayerPositionChanged(engine::SceneObject& striker, bool isPlayer, bool displace);
    void OnMatchEnd();
    void OnCareerChapterShown(int chapterId);  // on the career's map: plays the sound of rain if it rains there

    void OnCreate() override;
    void OnStart() override;
    void OnEnd() override;

private:
    const MaterialParams* Recipe(std::string_view category, WeatherType weather) const;
    void ShowEffects();
    void ShowSkyColor();

    WeatherType currentWeatherType_ = WeatherType::Sunny;
    engine::Ref<engine::Camera> gameCamera_;
    std::vector<SkyColorByWeather> skyColors_;
    std::vector<std::shared_ptr<engine::Material>> ballMaterials_;  // the materials that were set up last
    engine::Ref<engine::SceneObject> striker_;                      // the one who was placed last
    bool strikerIsPlayer_ = true;
};
