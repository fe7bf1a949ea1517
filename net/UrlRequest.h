#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {
class Texture;
}

// An HTTP request that waits for its turn: for a picture, or a developer's grant of an amount or of an item.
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
    std::optional<int> productQuantity = {};  // none: the type says it all
    std::string productId = {};
    bool updatePlayerData = false;
};
