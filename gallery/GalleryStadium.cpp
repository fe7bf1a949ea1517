#include "gallery/GalleryStadium.h"

#include <algorithm>

#include "app/GameManager.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"

DESCRIBE(GalleryStadium) {
    METHODS(NextStadium, NextWeather, Cheer);
}

void GalleryStadium::OnStart() {
    StageGraphicManager* stage = StageGraphicManager::Instance();
    stage->SetupIngameAmbientLight();
    stage->LoadStage("Stage_02", true, false, false);
    GameManager::Instance()->ResetGameplay();
}

void GalleryStadium::NextStadium() {
    StadiumPersonalization* looks = StadiumPersonalization::Get();
    if (looks->GetConfigurationsNumber() == 0) return;
    const auto& all = *looks->GetAllStadiumConfigurations();
    const size_t shown = std::ranges::find(all, looks->ThisConfiguratuion()) - all.begin();
    looks->UpdateStadiumPerosnalization(all[(shown + 1) % all.size()]->id);
}

void GalleryStadium::NextWeather() {
    const auto& all = engine::EnumNames<WeatherManager::WeatherType>::names;
    WeatherManager* weather = WeatherManager::Instance();
    weather->ChangeWeather(all[(static_cast<size_t>(weather->GetWeatherType()) + 1) % std::size(all)].name);
}

void GalleryStadium::Cheer() {
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnPlayerScored();
}
