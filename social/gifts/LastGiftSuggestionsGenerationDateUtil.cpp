#include "social/gifts/LastGiftSuggestionsGenerationDateUtil.h"

#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"

void LastGiftSuggestionsGenerationDateUtil::OnConfigDataParsed() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    int from = configuration.GetSocialParameter("gs_generation_cooldown_min", 2760);
    int to = configuration.GetSocialParameter("gs_generation_cooldown_max", 2880);
    *SuggestionsGenerationCooldownMinutes = engine::Random::Shared().Range(from, to + 1);
}
