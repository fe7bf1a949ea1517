#pragma once
// Writes name and number on the back of the shirt on the same object, as a texture that lies over the cloth.
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class RenderTexture;
}

class ShirtBack : public engine::Component {
public:
    const std::string& Name() const { return name_; }
    void SetName(const std::string& name) { name_ = name, due_ = true; }  // long ones get narrow letters
    const std::string& Number() const { return number_; }
    void SetNumber(const std::string& number) { number_ = number, due_ = true; }
    // Light letters get a dark outline and dark letters a light one, so that they stand out on any shirt.
    const engine::Color& Ink() const { return ink_; }
    void SetInk(const engine::Color& ink) { ink_ = ink, due_ = true; }

    void OnLateFrame() override;

private:
    void Write();

    std::string name_, number_;
    engine::Color ink_;
    std::shared_ptr<engine::RenderTexture> writing_;
    bool due_ = true, isPersian_ = false;
};
