#pragma once
// A property list whose root is a dictionary. Each value in it is a PList too.
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct XmlElement;
}

namespace Data {

class PList {
public:
    PList() = default;
    explicit PList(std::string_view text);  // empty when the text is empty or broken

    std::string Str;
    int Int = 0;
    float Float = 0;
    bool Bool = false;
    std::vector<PList> List;  // also the values of a dictionary
    std::vector<std::string> Keys;

    const PList* Find(std::string_view key) const;  // or nullptr

private:
    void Read(const engine::XmlElement& element);
};

}  // namespace Data
