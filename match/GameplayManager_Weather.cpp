// The weather that a match begins with.
#include "app/GameManager.h"
#include "career/CareerStageData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "match/GameplayManager.h"
#include "stage/weather/WeatherManager.h"

static WeatherType Choose(WeatherManager& weather, const std::string& named) {
    const GameManager* game = GameManager::Instance();
    if (*GameManager::isInCareerMode && game && game->CurrentCareerStageData)
        return WeatherManager::WeatherOfChapter(game->CurrentCareerStageData->chapterID);
    const SpecialEventsManager* events = *GameManager::isInSpecialEventMode ? SpecialEventsManager::Get() : nullptr;
    if (auto* list = events && events->activeEvent ? weather.CareeWPS.Find(events->activeEvent->id) : nullptr)
        return WeatherManager::GetWeatherTypeFromRandomList(*list);
    return WeatherManager::WeatherFromString(named);
}

void GameplayManager::SetupWeather(GameType, const TierData&) {
    WeatherManager* weather = WeatherManager::Instance();
    if (!weather) return;
    weather->SetWeatherType(Choose(*weather, nextGameWeather));
    weather->SetupAutoConfigurableCharacters(false);  // and the balls
}
