#include <gtest/gtest.h>

#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/pages/UIChangeNamePopup.h"
#include "customization/pages/UICustomizationItemData.h"
#include "customization/pages/UICustomizeBackgroundController.h"
#include "customization/pages/UICustomizePage.h"
#include "customization/pages/UIEquipmentCategory.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Content.h"
#include "engine/ui/controls/InputField.h"
#include "tests/support/GameTest.h"

TEST(ChangeName, TakesThreeToFourteenLettersAndDigitsThatCanBeShown) {
    const std::pair<const char*, const char*> cases[] = {
        {"   ", "change_name_error_empty"},
        {" ab ", "change_name_error_length"},
        {"abcdefghijklmno", "change_name_error_length"},
        {"a_b", "change_name_error_chars"},
        {"a b c", "change_name_error_chars"},
        {"山田太郎", "change_name_error_chars"},  // the fonts have none of these
        {"abcdefghijklmn", ""},
        {"Zoë", ""},
        {"رستم۱۰", ""},
        {"علی\u200Cرضا", ""},
        {"\u200C\u200C\u200C", "change_name_error_empty"},
    };
    for (const auto& [name, expected] : cases) {
        std::string error;
        EXPECT_EQ(UIChangeNamePopup::IsValidUsername(name, error), *expected == 0) << name;
        EXPECT_EQ(error, expected) << name;
    }
}

TEST(CustomizeBackground, RowsComeInFromTheirStartEachTime) {
    engine::TestWorld world;
    engine::SceneObject& rows = *engine::World::Clone(*engine::Content::Template("test/Rows", R"(<object>
        <ClipPlayer clips='customization/Rows'/>
        <UICustomizeBackgroundController anim='.'/><UICustomizeBackgroundElement rowsAnim='.'/>
    </object>)"));
    rows.Get<UICustomizeBackgroundElement>()->StartRowsAnim();
    world.Run(1);
    EXPECT_EQ(rows.LocalScale().x, 1);
    rows.Get<UICustomizeBackgroundController>()->StartRowsAnim();
    EXPECT_EQ(rows.LocalScale().x, 0);
}

namespace {

class LockerRoom : public GameTest {
protected:
    UICustomizePage& Enter() {
        UIManager::Get()->GoToPage("CustomizePage");
        world.Run(1);
        return *UICustomizePage::Find();
    }
    static std::vector<int> ItemsMarkedNew() {
        std::vector<int> ids;
        for (auto* card : Screen("CustomizePage").GetAllBelow<UICustomizationItemData>())
            if (card->newGo->IsActive()) ids.push_back(card->customizationItemData->id);
        return ids;
    }
};

TEST_F(LockerRoom, ANewItemIsMarkedForOneVisit) {
    UserPlayerPrefsHandler::Get()->AddNewItem(602);
    UICustomizePage& page = Enter();
    const UIEquipmentCategory& outfit = *page.uiEquipmentCategories[1];
    EXPECT_TRUE(outfit.newIndicator->IsActive() && !page.uiEquipmentCategories[0]->newIndicator->IsActive());
    page.OnChangeCategory(outfit);
    EXPECT_EQ(ItemsMarkedNew(), std::vector{602});

    page.GoToPageInternal("HubPage");
    ASSERT_TRUE(WaitForPage("HubPage"));
    Enter();
    EXPECT_TRUE(ItemsMarkedNew().empty() && !outfit.newIndicator->IsActive());
}

TEST_F(LockerRoom, StoredTabsThatDontExistGiveWayToTheFirst) {
    engine::Settings::Shared().SetInt("LastSelectedUICategory", 7);
    engine::Settings::Shared().SetInt("styleLastSelectedUIGroup", 4);
    EXPECT_EQ(Enter().selectedEquipmentSlot, EquipmentUIGroups::skins);
}

TEST_F(LockerRoom, APhonesKeyboardKeepsTheNameOrCancelsIt) {
    using enum ScreenKeyboard::Status;
    static ScreenKeyboard::Status status;
    struct Keyboard : ScreenKeyboard {
        Status GetStatus() const noexcept override { return status; }
    };
    *ScreenKeyboard::open = [](const std::string&, ScreenKeyboard::Kind) { return std::make_unique<Keyboard>(); };
    UICustomizePage& page = Enter();
    for (const auto& [typed, ending] : {std::pair(" Zal ", Done), std::pair("Sam", Canceled)}) {
        status = Active;
        page.FocusOnName();
        page.tfPlayerNameText->SetText(typed);
        world.Run(0.1);
        EXPECT_EQ(PlayerCustomizationDataManager::Get()->GetWriting(2, 0), typed);
        status = ending;
        world.Run(0.1);
        EXPECT_FALSE(page.IsWritingUiOpen());
        EXPECT_EQ(PlayerCustomizationDataManager::Get()->GetWriting(2, 0), "Zal");
    }
}

}  // namespace
