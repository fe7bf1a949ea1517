#include "engine/draw/Material.h"

#include <filesystem>
#include <pugixml.hpp>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Content.h"

namespace engine {

namespace {

void SetFromText(Material& material, const std::string& name, const std::string& text) {
    if (name.ends_with("_ST")) {
        float n[4] = {1, 1, 0, 0};
        std::vector<std::string> parts = Split(text, ' ');
        for (size_t i = 0; i < std::min<size_t>(parts.size(), 4); ++i) Parse(parts[i], n[i]);
        return material.SetTiling(name.substr(0, name.size() - 3), {n[0], n[1]}, {n[2], n[3]});
    }
    const Shader::Property* property = material.GetShader()->FindProperty(name);
    if (!property) {
        Log::Error(Str("material ", material.Name(), ": the shader ", material.GetShader()->Name(), " has no ", name));
    } else if (property->initial.isTexture) {
        material.Set(name, Texture::Find(text));
    } else if (text.starts_with('#')) {
        uint32_t rgba = static_cast<uint32_t>(std::strtoul(text.c_str() + 1, nullptr, 16));
        if (text.size() == 7) rgba = rgba << 8 | 0xFF;
        material.Set(name, Color{(rgba >> 24) / 255.0f, (rgba >> 16 & 255) / 255.0f, (rgba >> 8 & 255) / 255.0f,
                                 (rgba & 255) / 255.0f});
    } else {
        float n[4] = {};
        std::vector<std::string> parts = Split(text, ' ');
        for (size_t i = 0; i < std::min<size_t>(parts.size(), 4); ++i) Parse(parts[i], n[i]);
        material.Set(name, Vector4{n[0], n[1], n[2], n[3]});
    }
}

using Materials = std::unordered_map<std::string, std::shared_ptr<Material>>;

Materials ReadAll() {
    Materials all;
    std::error_code none;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Content::Folder() + "/materials", none)) {
        if (file.path().extension() != ".xml") continue;
        pugi::xml_document document;
        if (auto result = document.load_file(file.path().c_str()); !result)
            Log::Error(Str("materials ", file.path().string(), ": ", result.description()));
        for (pugi::xml_node node : document.first_child().children("material")) {
            auto material = std::make_shared<Material>(std::string_view(node.attribute("shader").as_string("Unlit")));
            material->SetName(node.attribute("name").value());
            for (pugi::xml_attribute attribute : node.attributes())
                if (*attribute.name() == '_') SetFromText(*material, attribute.name(), attribute.value());
            material->SetQueue(node.attribute("queue").as_int(-1));
            if (!all.emplace(material->Name(), material).second)
                Log::Error(Str("there are two materials '", material->Name(), "'"));
        }
    }
    return all;
}

}  // namespace

Material::Material(std::shared_ptr<Shader> shader) : shader_(std::move(shader)) {
    if (!shader_) shader_ = Shader::Plain();
}

Material::Material(std::string_view shaderName) : Material(Shader::Find(shaderName)) {}

std::shared_ptr<Material> Material::Find(std::string_view name) {
    static Materials all = ReadAll();
    std::shared_ptr<Material>& material = all[std::string(name)];
    if (!material) {
        Log::Error(Str("there is no material '", name, "'"));
        material = std::make_shared<Material>(Shader::Plain());
        material->SetName(name);
    }
    return material;
}

void Material::SetShader(std::shared_ptr<Shader> shader) {
    if (shader) shader_ = std::move(shader);
}

int Material::Queue() const { return queue_ >= 0 ? queue_ : shader_->Queue(); }

bool Material::Has(PropertyName name) const { return shader_->Has(name); }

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
