#pragma once
// A shader with values for its properties. Renderers that are given the same material share it; Renderer::OwnMaterial
// makes a copy.
#include <memory>
#include <string>

#include "engine/draw/Properties.h"

namespace engine {

class Shader;

class Material {
public:
    explicit Material(std::shared_ptr<Shader> shader);  // none: Shader::Plain
    explicit Material(std::string_view shaderName);

    // One object for all callers in a run, from content/materials/. If missing: a plain one, and a line in the log.
    static std::shared_ptr<Material> Find(std::string_view name);
    static bool Exists(std::string_view name);

    std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

    const std::string& Name() const { return name_; }
    void SetName(std::string_view name) { name_ = name; }
    const std::shared_ptr<Shader>& GetShader() const { return shader_; }
    void SetShader(std::shared_ptr<Shader> shader);  // keeps the values; ignores nullptr
    int Queue() const;                               // lower ones are drawn first
    void SetQueue(int queue) { queue_ = queue; }     // below 0: the shader's

    // Whether the shader declares the property. Setting other properties does nothing; they read as 0 or nullptr.
    bool Has(PropertyName name) const;
    void Set(PropertyName name, PropertyValue value);
    void SetTiling(PropertyName texture, Vector2 scale, Vector2 offset);

    float GetFloat(PropertyName name) const { return Get(name).numbers.x; }
    Vector4 GetVector(PropertyName name) const { return Get(name).numbers; }
    Color GetColor(PropertyName name) const;
    std::shared_ptr<Texture> GetTexture(PropertyName name) const;  // nullptr if it was never set
    Vector2 TextureScale(PropertyName name) const;
    Vector2 TextureOffset(PropertyName name) const;

    const PropertyTable& Values() const { return values_; }

private:
    const PropertyValue& Get(PropertyName name) const;

    std::string name_;
    std::shared_ptr<Shader> shader_;
    PropertyTable values_;
    int queue_ = -1;
};

}  // namespace engine
