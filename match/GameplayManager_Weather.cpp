// The weather that a match begins with.
#include "app/GameManager.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "match/GameplayManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"

// As the map shows it over the chapter's stadium.
static WeatherType CareerWeather() {
    const GameManager* game = GameManager::Instance();
    const CareerManager* career = CareerManager::Instance();
    const StadiumPersonalization* stadiums = StadiumPersonalization::Get();
    if (!game || !game->CurrentCareerStageData || !career || !stadiums) return WeatherType::Sunny;
    const auto chapter = career->GetChapterUIData(game->CurrentCareerStageData->chapterID);
    const auto stadium = chapter ? stadiums->GetCareerStadiumConfiguration(chapter->configurationId) : nullptr;
    return stadium ? stadium->weatherCondition : WeatherType::Sunny;
}

static WeatherType Choose(WeatherManager& weather, const std::string& named) {
    if (*GameManager::isInCareerMode) return CareerWeather();
    const SpecialEventsManager* events = *GameManager::isInSpecialEventMode ? SpecialEventsManager::Get() : nullptr;
    if (auto* list = events && events->activeEvent ? weather.CareeWPS.Find(events->activeEvent->id) : nullptr)
        return WeatherManager::GetWeatherTypeFromRandomList(*list);
    return WeatherManager::WeatherFromString(named);
}

void GameplayManager::SetupWeather() {
    WeatherManager* weather = WeatherManager::Instance();
    if (!weather) return;
    weather->SetWeatherType(Choose(*weather, nextGameWeather));
    weather->SetupAutoConfigurableCharacters(false);  // and the balls
}
