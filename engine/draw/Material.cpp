#include "engine/draw/Material.h"

#include <filesystem>
#include <optional>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Xml.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Content.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

namespace engine {

namespace {

// "#FFAA00" or "2 0.5 0 0".
Vector4 NumbersFrom(const std::string& text) {
    Color color;
    if (text.starts_with('#') && ParseColor(text, color)) return {color.r, color.g, color.b, color.a};
    float n[4] = {};
    std::vector<std::string> parts = Split(text, ' ');
    for (size_t i = 0; i < std::min<size_t>(parts.size(), 4); ++i) Parse(parts[i], n[i]);
    return {n[0], n[1], n[2], n[3]};
}

// False when the shader knows no such property, or there is no such picture.
bool SetFromText(Material& material, const std::string& name, const std::string& text) {
    bool tiling = name.ends_with("_ST");
    const Shader::Property* property =
        material.GetShader()->FindProperty(tiling ? name.substr(0, name.size() - 3) : name);
    if (!property) return false;
    Vector4 n = NumbersFrom(text);
    if (tiling) {
        material.SetTiling(property->name, {n.x, n.y}, {n.z, n.w});
    } else if (property->isCube) {
        material.Set(name, std::shared_ptr<Texture>(CubeMap::Find(text)));
        return CubeMap::Exists(text);
    } else if (property->initial.isTexture) {
        material.Set(name, Texture::Find(text));
        return Texture::Exists(text);
    } else {
        material.Set(name, n);
    }
    return true;
}

struct Materials {
    std::unordered_map<std::string, std::shared_ptr<Material>> known, missing;
};

std::shared_ptr<Material> Read(const std::string& file, const XmlElement& element) {
    const std::string* shader = element.Attribute("shader");
    auto material = std::make_shared<Material>(shader ? std::string_view(*shader) : "Unlit");
    for (const auto& [name, value] : element.attributes) {
        int queue = -1;
        bool good = name == "shader"  ? Shader::Find(value) != nullptr
                    : name == "queue" ? Parse(value, queue)
                                      : name == "name" || SetFromText(*material, name, Content::Expand(value));
        if (name == "name") material->SetName(value);
        if (name == "queue") material->SetQueue(queue);
        if (!good) Content::Report(file, element.line, Str("a material can't have ", name, "=\"", value, "\" here"));
    }
    return material;
}

Materials ReadAll() {
    Materials all;
    std::error_code none;
    std::filesystem::path folder = Content::Folder();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "materials", none)) {
        if (entry.path().extension() != ".xml") continue;
        std::string file = entry.path().lexically_relative(folder).string();
        XmlElement root;
        Content::Read(file.substr(0, file.size() - 4), root);
        for (const XmlElement& element : root.children) {
            std::shared_ptr<Material> material = Read(file, element);
            if (!all.known.emplace(material->Name(), material).second)
                Content::Report(file, element.line, Str("there are two materials '", material->Name(), "'"));
        }
    }
    return all;
}

Materials& All() {
    static PerRun<std::optional<Materials>> all;
    if (!*all) *all = ReadAll();
    return **all;
}

}  // namespace

Material::Material(std::shared_ptr<Shader> shader) : shader_(std::move(shader)) {
    if (!shader_) shader_ = Shader::Plain();
}

Material::Material(std::string_view shaderName) : Material(Shader::Find(shaderName)) {}

std::shared_ptr<Material> Material::Find(std::string_view name) {
    if (auto found = All().known.find(std::string(name)); found != All().known.end()) return found->second;
    std::shared_ptr<Material>& material = All().missing[std::string(name)];
    if (!material) {
        Log::Error(Str("there is no material '", name, "'"));
        material = std::make_shared<Material>(Shader::Plain());
        material->SetName(name);
    }
    return material;
}

bool Material::Exists(std::string_view name) {
    return All().known.contains(std::string(name));
}

void Material::SetShader(std::shared_ptr<Shader> shader) {
    if (shader) shader_ = std::move(shader);
}

int Material::Queue() const {
    return queue_ >= 0 ? queue_ : shader_->Queue();
}

bool Material::Has(PropertyName name) const {
    return shader_->Has(name);
}

void Material::Set(PropertyName name, PropertyValue value) {
    const Shader::Property* property = shader_->FindProperty(name);
    if (property && property->initial.isTexture == value.isTexture) values_.Set(name, std::move(value));
}

void Material::SetTiling(PropertyName texture, Vector2 scale, Vector2 offset) {
    const Shader::Property* property = shader_->FindProperty(texture);
    if (!property || !property->initial.isTexture) return;
    if (!values_.Find(texture)) values_.Set(texture, property->initial);
    values_.SetTiling(texture, scale, offset);
}

std::shared_ptr<Texture> Material::GetTexture(PropertyName name) const {
    const PropertyValue* own = values_.Find(name);
    return own && Has(name) ? own->texture : nullptr;
}

Color Material::GetColor(PropertyName name) const {
    Vector4 n = Get(name).numbers;
    return {n.x, n.y, n.z, n.w};
}

Vector2 Material::TextureScale(PropertyName name) const {
    Vector4 n = Get(name).numbers;
    return {n.x, n.y};
}

Vector2 Material::TextureOffset(PropertyName name) const {
    Vector4 n = Get(name).numbers;
    return {n.z, n.w};
}

const PropertyValue& Material::Get(PropertyName name) const {
    static const PropertyValue nothing;
    const Shader::Property* property = shader_->FindProperty(name);
    if (!property) return nothing;
    const PropertyValue* own = values_.Find(name);
    return own ? *own : property->initial;
}

}  // namespace engine
