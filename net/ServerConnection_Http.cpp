// HTTP requests to the game server: pictures, developers' grants and posts.
#include <algorithm>

#include "app/GameManager.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "config/BuildConfigurationHandling.h"
#include "config/ConfigurationManager.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Bytes.h"
#include "engine/draw/Image.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/net/Http.h"
#include "engine/scene/Guarded.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "net/HttpImageDownloader.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"

using engine::PercentEncode;
using engine::Routine;
using engine::Str;
using RequestType = UrlRequest::RequestType;

std::string ServerConnection::ServiceAddress() const {
    return Str("http://", currentServerData.url, ":", currentServerData.local_port, "/v1/user/");
}

// ==== The queue of pictures and grants

void ServerConnection::ResetLastRequest() {
    currentUrl.clear();
    running_ = {};
}

void ServerConnection::CheckForOthersRequest() {
    // Drops the pictures that have waited longest. Their callbacks may queue new requests at once, so the queue is
    // shortened before they are called.
    std::vector<UrlRequest> dropped;
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    int most = configuration ? std::max(configuration->GetMaxConcurrentImageRequests(), 0) : 0;
    for (int i = static_cast<int>(urlsQueue.size()) - most - 1; i >= 0; --i) {
        if (urlsQueue[i].type != RequestType::Image) continue;
        dropped.push_back(std::move(urlsQueue[i]));
        urlsQueue.erase(urlsQueue.begin() + i);
    }
    for (const UrlRequest& image : dropped)
        if (image.imageFailedCallback) image.imageFailedCallback(image.imageUrl);

    while (currentUrl.empty() && !urlsQueue.empty()) {
        UrlRequest next = std::move(urlsQueue.front());
        urlsQueue.erase(urlsQueue.begin());
        if (next.type == RequestType::Image)
            RequestImage(next.imageUrl, next.textureSize, next.imageCallback, next.imageFailedCallback);
        else
            Grant(next);
    }
}

// ==== Pictures

int ServerConnection::GetTextureSize(AvatarUrlSizeTier tier) {
    return tier == AvatarUrlSizeTier::Small ? 128 : tier == AvatarUrlSizeTier::Large ? 480 : 320;
}

std::string ServerConnection::GetAvatarUrl(std::string_view playerId, int& textureSize, AvatarUrlSizeTier tier) const {
    textureSize = GetTextureSize(tier);
    std::string url = ServiceAddress() + "avatar/" + PercentEncode(playerId);
    return tier == AvatarUrlSizeTier::Default ? url : Str(url, "/size/", textureSize);
}

std::string ServerConnection::GetDefaultAvatarUrl() {
    const auto& server = *BuildConfigurationHandling::ConfigurationData;
    return (server ? server->GetCurrentValue() : "") + "/gfx/Match_Screen_Default_Image.png";
}

// Chooses one of the game's own faces that fits the user's name; always the same for the same user.
static int FaceOf(std::string_view userId) {
    const OfflineBackendService* backend = OfflineBackendService::Instance();
    OfflineBackendState* state = backend ? backend->State() : nullptr;
    const auto user = state ? OfflineFakeUserFactory::FindById(*state, userId) : std::nullopt;
    const std::vector<int> faces = AIPlayerDatabase::AvatarsFor(user ? user->displayName : "");
    uint32_t hash = 0;
    for (unsigned char c : userId) hash = hash * 31 + c;
    return faces[hash % faces.size()];
}

// Without a server, there are only players' faces; any other picture is the default one.
static std::shared_ptr<engine::Texture> OwnAvatar(std::string_view url) {
    constexpr std::string_view kPath = "/avatar/";
    const size_t start = url.find(kPath);
    const std::string_view id = start == url.npos ? "" : url.substr(start + kPath.size());
    PlayerAvatars::Picture face = PlayerAvatars::Get(id.empty() ? 0 : FaceOf(id.substr(0, id.find('/'))));
    return face ? engine::Texture::Find(face->Name()) : nullptr;
}

static void HandOver(const UrlRequest& request, const std::shared_ptr<engine::Texture>& picture) {
    if (picture && request.imageCallback) request.imageCallback(picture, request.imageUrl);
    if (!picture && request.imageFailedCallback) request.imageFailedCallback(request.imageUrl);
}

void ServerConnection::RequestImage(const std::string& url, int textureSize, UrlRequest::ImageCallback callback,
                                    UrlRequest::ImageFailedCallback failedCallback) {
    UrlRequest request{RequestType::Image, url, std::move(callback), std::move(failedCallback), textureSize};
    if (url.empty()) return TaskExecutorScript::ScheduleLastingTask([request] { HandOver(request, nullptr); });
    if (*UseOfflineBackend)
        return TaskExecutorScript::ScheduleLastingTask([request] { HandOver(request, OwnAvatar(request.imageUrl)); });
    if (!currentUrl.empty()) return urlsQueue.push_back(std::move(request));

    currentUrl = url;
    running_ = std::move(request);
    HttpImageDownloader::AddRequest(
        url, textureSize, [self = engine::Ref<ServerConnection>(this)](bool success, const std::string& bytes) {
            if (self) self->OnImageDownloaded(success, bytes);
        });
}

void ServerConnection::OnImageDownloaded(bool success, const std::string& bytes) {
    constexpr int kLongestSide = 2048;
    engine::Image image = success ? engine::Image::Decode(bytes, kLongestSide) : engine::Image();
    engine::Guarded(*this, "OnImageDownloaded", [&] {
        HandOver(running_, image.IsEmpty() ? nullptr : std::make_shared<engine::Texture>(std::move(image)));
    });
    ResetLastRequest();
    CheckForOthersRequest();
}

// ==== Developers' grants

// `total` is the player's new amount; it is not known for an item.
static void ApplyGrant(const std::string& type, const std::string& itemId, int quantity, int total) {
    using Type = vazizo::user_info_update::type_enum;
    PlayerData& player = net::Player();
    if (type == "cash") player.UpdateProduct("cash", Type::cash, total);
    if (type == "coins") player.UpdateProduct("coins", Type::coins, total);
    if (type == "level") player.UpdateProduct("level", Type::level, total);
    if (type == "progression") player.UpdateProduct("xp", Type::xp, total);
    if (type == "products" && !itemId.empty()) player.UpdateProduct(itemId, Type::product, quantity);
}

bool ServerConnection::TryApplyOfflineDevGrant(const std::string& type, int quantity, const std::string& itemId,
                                               bool updatePlayerData) {
    const bool isProgress = type == "level" || type == "progression";
    if (!*UseOfflineBackend || !(isProgress || type == "coins" || type == "cash" || type == "products")) return false;
    int total = net::Needed(OfflineBackendService::EnsureInstance()).GrantDevCheat(type, quantity, itemId);
    if (updatePlayerData && (total > 0 || isProgress)) ApplyGrant(type, itemId, quantity, total);
    return true;
}

void ServerConnection::PurchaseProductTest(const std::string& type, bool updatePlayerData) {
    Grant({.type = RequestType::UserData, .productType = type, .updatePlayerData = updatePlayerData});
}

void ServerConnection::PurchaseProductTest(const std::string& type, int quantity, bool updatePlayerData) {
    Grant({.type = RequestType::UserData,
           .productType = type,
           .productQuantity = quantity,
           .updatePlayerData = updatePlayerData});
}

void ServerConnection::PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity,
                                           bool updatePlayerData) {
    Grant({.type = RequestType::Product,
           .productType = type,
           .productQuantity = quantity,
           .productId = itemId,
           .updatePlayerData = updatePlayerData});
}

void ServerConnection::Grant(const UrlRequest& grant) {
    const int amount = grant.productQuantity.value_or(1);
    if (TryApplyOfflineDevGrant(grant.productType, amount, grant.productId, grant.updatePlayerData)) return;
    if (!currentUrl.empty()) return urlsQueue.push_back(grant);

    Form form{{"UserId", net::Player().userData.id}};
    if (grant.type == RequestType::Product) form.emplace_back("ItemId", grant.productId);
    if (grant.productQuantity) form.emplace_back("Amount", engine::ToText(amount));
    currentUrl = ServiceAddress() + PercentEncode(grant.productType);
    for (const auto& [name, value] : form) currentUrl += "/" + PercentEncode(value);
    running_ = grant;
    net::Game().StartRoutine(StartPostRequest(std::move(form), grant.productId, amount));
}

Routine ServerConnection::StartPostRequest(Form postData, std::string itemId, int amount) {
    engine::Ref<ServerConnection> self = this;  // the routine belongs to the game manager, and may outlive this object
    engine::HttpCall post({.url = currentUrl, .method = engine::HttpMethod::Post, .form = std::move(postData)});
    while (!post.IsDone()) co_await engine::NextFrame();
    if (!self) co_return;

    const engine::HttpReply& reply = post.Reply();
    int total = 0;
    if (running_.updatePlayerData && reply.error.empty() && (engine::Parse(reply.body, total) || !itemId.empty()))
        ApplyGrant(running_.productType, itemId, amount, total);
    ResetLastRequest();
    CheckForOthersRequest();
}

void ServerConnection::UpdateUserInfo(vazizo::user_info_update::type_enum updateType, int deltaAmount) {
    using Type = vazizo::user_info_update::type_enum;
    for (auto [type, name] : {std::pair(Type::coins, "coins"), std::pair(Type::xp, "progression"),
                              std::pair(Type::level, "level"), std::pair(Type::cash, "cash")})
        if (type == updateType) PurchaseProductTest(name, deltaAmount, false);
}

void ServerConnection::AskForTimedBag() {
    PurchaseProductTest("timed_bag", "3100", 1, false);
}

void ServerConnection::AskForTimedBagCheat(int seconds_remaining) {
    PurchaseProductTest("timed_bag_cheat", seconds_remaining, false);
}

// ==== Posts whose answers are ignored

Routine ServerConnection::StartPostRequest(std::string url, Form postData) {
    engine::HttpCall post({.url = std::move(url), .method = engine::HttpMethod::Post, .form = std::move(postData)});
    while (!post.IsDone()) co_await engine::NextFrame();
}

void ServerConnection::GeneratePostRequest(const std::string& requestName, const Form& parameters) {
    StartRoutine(GeneratePostRequestRoutine(requestName, parameters));
}

Routine ServerConnection::GeneratePostRequestRoutine(std::string requestName, Form parameters) {
    const std::string user = net::Player().userData.id;
    parameters.emplace(parameters.begin(), "UserId", user);
    Routine post = StartPostRequest(Str(ServiceAddress(), requestName, "/", PercentEncode(user)), parameters);
    co_await post;
}

void ServerConnection::ShowRewardedVideoTest(const std::string& placement, int slotId) {
    const std::string& user = net::Player().userData.id;
    std::string path = PercentEncode(user) + "/" + PercentEncode(placement);
    path = slotId < 0 ? "video_ads/" + path : Str("video_ads_params/", path, "/", slotId);
    net::Game().StartRoutine(
        StartPostRequest(ServiceAddress() + path, Form{{"UserId", user}, {"Placement", placement}}));
}
