#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {
class Texture;
}

// A queued HTTP request: for a picture, or for a developer's grant of an amount or an item.
struct UrlRequest {
    enum class RequestType { Image, UserData, Product };
    using ImageCallback = std::function<void(std::shared_ptr<engine::Texture>, const std::string& url)>;
    using ImageFailedCallback = std::function<void(const std::string& url)>;

    RequestType type = RequestType::Image;
    std::string imageUrl = {};
    ImageCallback imageCallback = {};
    ImageFailedCallback imageFailedCallback = {};
    int textureSize = 0;
    std::string productType = {};
    std::optional<int> productQuantity = {};  // none: the type implies it
    std::string productId = {};
    bool updatePlayerData = false;
};
