#include "engine/draw/Shader.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <unordered_map>

#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/gpu/ShaderProgram.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Content.h"

namespace engine {

template <>
struct EnumNames<Shader::Blend> {
    static constexpr EnumName<Shader::Blend> names[] = {{"Off", Shader::Blend::Off},
                                                        {"Alpha", Shader::Blend::Alpha},
                                                        {"Add", Shader::Blend::Add},
                                                        {"Multiply", Shader::Blend::Multiply}};
};
template <>
struct EnumNames<Shader::Cull> {
    static constexpr EnumName<Shader::Cull> names[] = {
        {"Back", Shader::Cull::Back}, {"Front", Shader::Cull::Front}, {"Off", Shader::Cull::Off}};
};
template <>
struct EnumNames<Shader::Depth> {
    static constexpr EnumName<Shader::Depth> names[] = {
        {"Write", Shader::Depth::Write}, {"Test", Shader::Depth::Test}, {"Off", Shader::Depth::Off}};
};
enum class QueueName { Background = 1000, Geometry = 2000, AlphaTest = 2450, Transparent = 3000, Overlay = 4000 };
template <>
struct EnumNames<QueueName> {
    static constexpr EnumName<QueueName> names[] = {{"Background", QueueName::Background},
                                                    {"Geometry", QueueName::Geometry},
                                                    {"AlphaTest", QueueName::AlphaTest},
                                                    {"Transparent", QueueName::Transparent},
                                                    {"Overlay", QueueName::Overlay}};
};

// Adds the shader's text to `source`, with its includes inserted.
static bool ReadSource(std::string_view name, std::string& source) {
    std::ifstream file(Str(Content::Folder(), "/shaders/", name, ".glsl"));
    if (!file) return false;
    constexpr std::string_view kInclude = "#include \"";
    for (std::string line; std::getline(file, line);) {
        if (line.starts_with(kInclude))
            ReadSource(line.substr(kInclude.size(), line.size() - kInclude.size() - 1), source);
        else
            source += line + '\n';
    }
    return true;
}

std::shared_ptr<Shader> Shader::Find(std::string_view name) {
    static std::unordered_map<std::string, std::shared_ptr<Shader>> shaders;
    auto [place, isNew] = shaders.try_emplace(std::string(name));
    if (!isNew) return place->second;
    std::string source;
    if (ReadSource(name, source))
        place->second.reset(new Shader(name, std::move(source)));
    else
        Log::Error(Str("there is no shader '", name, "'"));
    return place->second;
}

const std::shared_ptr<Shader>& Shader::Plain() {
    static std::shared_ptr<Shader> plain = Find("Unlit");
    if (!plain) plain.reset(new Shader("Unlit", ""));
    return plain;
}

Shader::Shader(std::string_view name, std::string source) : name_(name), source_(std::move(source)) {
    features_ = pipeline::kFog | pipeline::kMasked;
    hasLevels_ = source_.find("LEVEL") != source_.npos;
    if (source_.find("Place(") != source_.npos) features_ |= pipeline::kSkinned;
    if (source_.find("Sunlit(") != source_.npos) features_ |= pipeline::kShadows;
    // A property inside #ifdef exists only if the file, or one that includes it, has defined the name.
    std::vector<std::string> defined;
    std::vector<bool> open;
    for (const std::string& line : Split(source_, '\n')) {
        std::istringstream words(line);
        std::string first, second;
        words >> first >> second;
        if (first == "#define")
            defined.push_back(second);
        else if (first == "#ifdef")
            open.push_back(std::find(defined.begin(), defined.end(), second) != defined.end());
        else if (first == "#if")
            open.push_back(true);
        else if (first == "#endif" && !open.empty())
            open.pop_back();
        else if (std::find(open.begin(), open.end(), false) == open.end())
            ReadLine(Trim(line));
    }
}

void Shader::ReadLine(std::string_view line) {
    std::istringstream words{std::string(line)};
    std::string first, type, name;
    words >> first >> type >> name;
    if (first == "#pragma") {
        QueueName queue;
        bool known = type == "queue"   ? ParseEnum(name, queue) && (queue_ = static_cast<int>(queue), true)
                     : type == "blend" ? ParseEnum(name, blend)
                     : type == "cull"  ? ParseEnum(name, cull)
                     : type == "depth" ? ParseEnum(name, depth)
                     : type == "fog"   ? name != "Off" || (features_ &= ~pipeline::kFog, true)
                                       : false;
        if (!known) Log::Error(Str("shader ", name_, ": cannot follow '", line, "'"));
        return;
    }
    if (first != "uniform" || name[0] != '_' || name.ends_with("_ST;")) return;
    name = name.substr(0, name.find(';'));
    size_t initial = line.find("// =");
    std::string_view text = initial == line.npos ? "" : Trim(line.substr(initial + 4));
    PropertyValue value;
    if (type == "sampler2D" || type == "samplerCube") {
        value = type == "samplerCube" ? std::shared_ptr<Texture>()
                : text == "black"     ? Texture::Black()
                                      : Texture::White();
    } else {
        std::istringstream numbers{std::string(text)};
        numbers.imbue(std::locale::classic());
        numbers >> value.numbers.x >> value.numbers.y >> value.numbers.z >> value.numbers.w;
    }
    properties_.push_back({name, value, type == "samplerCube"});
}

const Shader::Property* Shader::FindProperty(PropertyName name) const {
    for (const Property& property : properties_)
        if (property.name == name) return &property;
    return nullptr;
}

PropertyTable& Shader::Globals() {
    static PropertyTable globals;
    return globals;
}

const Shader::Program* Shader::Variant(unsigned features) const {
    int level = hasLevels_ ? Clamp(level_, 0, 9) : 0;
    std::unique_ptr<Program>& variant = variants_[features | level << 8];
    if (!variant) variant = std::make_unique<Program>(*this, source_, features, level);
    return variant->id ? variant.get() : nullptr;
}

}  // namespace engine
