#pragma once
// The list of languages, each in its own letters. The choice counts once it is confirmed.
#include <memory>
#include <string>
#include <vector>

#include "ui/UIWindow.h"

class ScrollerController;
class UILanguageItem;
namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UILanguagePanel : public UIWindow {
public:
    static constexpr const char* kSystem = "system";  // stands for the language of the device

    // Set by the scene
    engine::Ref<engine::SceneObject> flagStroke, rowTemplate;
    engine::Ref<engine::UIImage> currentFlag;
    engine::Ref<engine::Text> tfCurrentLanguage;
    engine::Ref<ScrollerController> scrollerController;

    void OnShow() override;
    void OnChangeLanguage();
    void OnLanguageClick(UILanguageItem* item, const std::string& langId);
    int UpdateLanguageItems();  // the index of the selected row
    void Signal_OnConfirmRelease();

    static std::shared_ptr<const engine::Sprite> GetFlagSprite(const std::string& langId);
    static std::string FlagOfDeviceLanguage(const std::string& deviceLangId);  // a country's code
    static std::string LanguageName(const std::string& langId);

private:
    void MakeRows();
    void ShowCurrentLanguage();
    std::shared_ptr<const engine::Sprite> ShownFlag(const std::string& langId) const;

    std::vector<engine::Ref<UILanguageItem>> languageItems_;
    std::string selectedLangId_;
    bool showFlags_ = true;
};
