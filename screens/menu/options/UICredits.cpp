#include "screens/menu/options/UICredits.h"

#include <string>
#include <string_view>
#include <utility>

#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(UICredits, UIWindow) {
    FIELDS(tfCredits, scrollerContentRectTransform);
    METHODS(Signal_OnBackRelease);
}

static std::string CreditsBlock(int size, std::string_view color, const std::string& words, size_t lineBreaks) {
    return engine::Str("<size=", size, "><color=", color, ">", words, std::string(lineBreaks, '\n'), "</color></size>");
}

// The table holds the words themselves, or the key of a text.
static std::string CreditsWords(std::string_view id) {
    const std::string words = ConfigurationManager::Instance()->GetCredits(id);
    std::string translated;
    return LocalizationManager::Instance()->TryGetLocaleString(words, translated) ? translated : words;
}

void UICredits::OnShow() {
    const std::string makers = CreditsWords("main"), thanks = CreditsWords("special_thanks");
    std::string text;
    if (!makers.empty()) text = CreditsBlock(32, "#FFFFFFFF", makers, 3);
    if (!thanks.empty())
        text += CreditsBlock(50, "#FFC021FF", Translate("credits_category_special_thanks"), 2) +
                CreditsBlock(32, "#FFFFFFFF", thanks, 3);
    tfCredits->SetText(text);
    scrollerContentRectTransform->SetAnchoredPosition({});
    startRemoveMsgSent_ = false;
    Enter();
}

void UICredits::Signal_OnBackRelease() {
    if (Press(Gate::None) && Close()) TellOfLeaving();
}

void UICredits::TellOfLeaving() {
    if (!std::exchange(startRemoveMsgSent_, true)) TellPage("OnStartRemoveCreditsPanel");
}
