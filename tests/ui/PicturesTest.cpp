// Pictures of products, and pictures from the network.
#include <gtest/gtest.h>

#include "economy/types.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "net/ServerConnection.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"

using namespace engine;

TEST(UIData, KnowsThePictureOfThings) {
    TestWorld world;
    auto* pictures = World::Create("pictures")->AddComponent<UIData>();
    struct {
        int id, quantity;
        const char* name;
    } cases[] = {
        {8001, 200, "icon_cash_02"},    {8001, 201, "icon_cash_03"},    {8001, 8001, "icon_cash_07"},
        {8000, -5, "icon_coins_2"},     {8000, 20'001, "icon_coins_3"}, {8000, 800'001, "icon_coins_7"},
        {3002, 1, "icon_bag_standard"},  // while the kind of that bag is unknown
    };
    for (const auto& [id, quantity, name] : cases)
        EXPECT_EQ(pictures->GetSpriteById(id, quantity), Sprite::Find(name)) << id << " " << quantity;
    EXPECT_EQ(pictures->GetBagSprite(BagCategory::timedCommon), Sprite::Find("bag_basic"));
    EXPECT_EQ(pictures->GetBagSprite("promo_bag_vip_2"), Sprite::Find("icon_bag_vip"));
    EXPECT_EQ(pictures->GetCountryFlagSprite(""), Sprite::Find("flags/DEFAULT"));
    EXPECT_EQ(pictures->GetCountryFlagSprite("??"), Sprite::Find("flags/DEFAULT"));

    LogCapture log;
    pictures->softCurrencyBaseIcon = Sprite::Find("Coin");
    EXPECT_EQ(pictures->GetSpriteById(123'456, 1), Sprite::Find("Coin"));
    EXPECT_EQ(log.Lines(LogLevel::Error),
              std::vector<std::string>{"id not recognized in UIDATA.GetSpriteById - 123456"});
}

namespace {

// Sends a picture only when the test calls Deliver.
class PictureServer : public ServerConnection {
public:
    struct Request {
        std::string url;
        std::function<void(std::shared_ptr<Texture>, const std::string&)> callback;
        std::function<void(const std::string&)> failed;
    };
    std::vector<Request> requests;

    void RequestImage(const std::string& url, int, decltype(Request::callback) callback,
                      decltype(Request::failed) failed) override {
        requests.push_back({url, std::move(callback), std::move(failed)});
    }
    void Deliver(int width, int height) {
        Request request = requests.front();
        requests.erase(requests.begin());
        request.callback(std::make_shared<Texture>(Image(width, height)), request.url);
    }
};
DESCRIBE(PictureServer, ServerConnection) {}

}  // namespace

TEST(SpriteCache, FetchesEachPictureOnce) {
    TemporaryData data;
    TestWorld world;
    auto* server = World::Create("server")->AddComponent<PictureServer>();
    auto* cache = World::Create("cache")->AddComponent<SpriteCacheManager>();
    constexpr auto category = SpriteCacheManager::TEMPORARY_CATEGORY;
    std::string heard;
    auto ask = [&](const std::string& id, const std::string& who) {
        return cache->GetSpriteFromCache(
            id, category, 320, [&heard, who](const auto&, const std::string& url) { heard += who + "+" + url + " "; },
            [&heard, who](const std::string& url) { heard += who + "-" + url + " "; });
    };

    ask("a", "1");
    ask("a", "2");
    ASSERT_EQ(server->requests.size(), 1u);
    server->Deliver(9, 8);
    EXPECT_EQ(heard, "1+a 2+a ");
    EXPECT_TRUE(ask("a", "3"));
    ask("b", "4");
    server->Deliver(8, 8);
    EXPECT_EQ(heard, "1+a 2+a 3+a 4-b ") << "a picture of 8 pixels is none";

    cache->SetCacheSize(category, 2);
    for (const char* id : {"b", "a", "c"}) {  // b is loaded, a is used again, c replaces b
        if (ask(id, "5")) continue;
        server->Deliver(64, 64);
    }
    EXPECT_TRUE(cache->SpriteIsCached("a", category));
    EXPECT_FALSE(cache->SpriteIsCached("b", category));

    heard.clear();
    ask("d", "6");
    cache->ApplicationOnLowMemory();
    EXPECT_TRUE(cache->SpriteIsCached("a", category)) << "too soon";
    world.Run(6);
    cache->ApplicationOnLowMemory();
    EXPECT_FALSE(cache->SpriteIsCached("a", category));
    server->Deliver(64, 64);
    EXPECT_EQ(heard, "") << "who asked before has been forgotten";
    EXPECT_TRUE(cache->SpriteIsCached("d", category));
}
