#include <gtest/gtest.h>

#include <filesystem>

#include "app/LocalizationManager.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/Text.h"

using namespace engine;

// The texts of all shared pieces of the user interface fit in both languages, on a narrow screen and a wide one.
TEST(Gallery, HasRoomForItsTexts) {
    const TemporaryData empty;  // no texts but the built-in ones
    std::string found;
    for (const char* language : {"fa", "en"})
        for (Vector2 screen : {Vector2(540, 1170), Vector2(768, 1024)})
            for (const auto& file : std::filesystem::directory_iterator(Content::Folder() + "/scenes/gallery")) {
                TestWorld world;
                Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
                World::Create("texts")->AddComponent<LocalizationManager>()->ChangeLanguage(language);
                std::string page = file.path().stem();
                ASSERT_TRUE(World::LoadSceneNow("gallery/" + page));
                world.Run(0.1);
                for (Text* text : World::FindAll<Text>()) {
                    Rect bounds = text->GetLayout().bounds, room = text->OwnRect().LocalRect();
                    bool fits = bounds.width < room.width + 2 && bounds.height < room.height * 1.3f + 2;
                    if (!fits)
                        found += Str(language, " ", page, " ", text->Owner().Path(), ": ", text->GetText(), "\n");
                }
            }
    Screen::SetSize(540, 960);
    EXPECT_EQ(found, "");
}
