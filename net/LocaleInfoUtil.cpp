#include "net/LocaleInfoUtil.h"

#include "app/LocalizationManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/base/Text.h"

vazizo::locale_info LocaleInfoUtil::GetLocaleInfo() {
    const LocalizationManager* texts = LocalizationManager::Instance();
    std::string language = texts ? texts->CurrentLangId() : LocalizationManager::DefaultLanguageId;
    vazizo::locale_info locale;
    locale.language_code = language;
    locale.region_code = PluginsUtils::GetLocale();
    locale.game_language_code = engine::Lower(language);
    return locale;
}
