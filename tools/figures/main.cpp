// Turns the sources of content/figures into the models that the game loads; the README.md there describes the sources.
//
//     figures SOURCES SKELETON OUTPUT [WORD]      with a word, only the models whose names have it
#include <algorithm>
#include <atomic>
#include <fstream>
#include <iostream>
#include <map>
#include <thread>

#include "engine/base/Text.h"
#include "tools/figures/Model.h"

namespace {

namespace fs = std::filesystem;
using namespace figures;

class Sources {
public:
    Rig rig;
    std::vector<Model> models;

    Sources(const fs::path& folder, const fs::path& skeleton) : rig(skeleton) {
        std::vector<fs::path> files;
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ".figure") files.push_back(entry.path());
        std::ranges::sort(files);
        std::vector<Line> lines;
        for (const fs::path& file : files)
            for (const Line& line : Line::ReadAll(file)) {
                if (!rig.Read(line)) lines.push_back(line);
                if (line.Verb() == "shape" && !shapes_.try_emplace(line.Name("shape")).second)
                    line.Fail("there is a shape of that name already");
            }
        for (const Line& line : lines) {
            Read(line);
            line.FailOnUnreadWords();
        }
    }

private:
    void Read(const Line& line) {
        const std::string& verb = line.Verb();
        if (verb == "shape") {
            shape_ = ShapeAt(line, verb), frame_ = {};
        } else if (verb == "model") {
            models.push_back({line.Name(verb), line.Has("loose")});
            shape_ = nullptr, layout_ = {}, joint_ = JointOf(line, -1);
        } else if (shape_) {
            ReadInShape(line);
        } else if (verb == "spot" || verb == "flat" || verb == "wrap") {
            layout_ = Layout(line, rig.Frame(line, verb));
        } else if (verb == "part" && !models.empty()) {
            Vector3 color = line.Vector("color", Vector3::One());
            const std::vector<float>& counts = line.Numbers("triangles", 2);
            models.back().parts.push_back({ShapeAt(line, verb),
                                           ShapeAt(line, "under"),
                                           ShapeAt(line, "near"),
                                           layout_,
                                           Color{color.x, color.y, color.z},
                                           line.Number("grain", 0.004f),
                                           {ToInt(counts[0]), ToInt(counts[1])},
                                           line.Has("pair"),
                                           line.Has("strands"),
                                           JointOf(line, joint_)});
        }
    }

    void ReadInShape(const Line& line) {
        if (line.Verb() == "in") {
            frame_ = rig.Frame(line, "in");
        } else if (const Shape* other = ShapeAt(line, "use")) {
            Solid solid{.distance = [other](const Vector3& p) { return other->DistanceTo(p); },
                        .strands = [other] { return other->Strands(); }};
            shape_->Add(solid, frame_, line);
        } else {
            for (const Solid& solid : ReadSolids(line)) shape_->Add(solid, frame_, line);
        }
    }

    int JointOf(const Line& line, int otherwise) const {
        return line.Has("on") ? rig.Find(line.Name("on"), line) : otherwise;
    }

    Shape* ShapeAt(const Line& line, std::string_view word) {
        if (!line.Has(word)) return nullptr;
        auto found = shapes_.find(line.Name(word));
        if (found == shapes_.end()) line.Fail(Str("there is no shape '", line.Name(word), "'"));
        return &found->second;
    }

    std::map<std::string, Shape> shapes_;
    Shape* shape_ = nullptr;  // the one that is being read
    Matrix4 frame_;
    Layout layout_;
    int joint_ = -1;  // the joint to which the model belongs
};

void MakeParts(std::vector<Model>& models) {
    std::vector<std::pair<const Model*, Model::Part*>> jobs;
    for (Model& model : models)
        for (Model::Part& part : model.parts) jobs.emplace_back(&model, &part);
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i)
        workers.emplace_back([&] {
            for (size_t job; (job = next++) < jobs.size();) jobs[job].first->Make(*jobs[job].second);
        });
}

}  // namespace

int main(int count, char** arguments) try {
    if (count < 4) throw std::runtime_error("figures SOURCES SKELETON OUTPUT [WORD]");
    Sources sources(arguments[1], arguments[2]);
    if (count > 4)
        std::erase_if(sources.models, [&](const Model& m) { return m.name.find(arguments[4]) == std::string::npos; });
    else
        fs::remove_all(arguments[3]);
    MakeParts(sources.models);
    for (const Model& model : sources.models) {
        fs::path path = fs::path(arguments[3]) / (model.name + ".mesh");
        fs::create_directories(path.parent_path());
        if (!(std::ofstream(path, std::ios::binary) << model.File(sources.rig) << std::flush))
            throw std::runtime_error(path.string() + " can't be written");
    }
} catch (const std::exception& problem) {
    std::cerr << problem.what() << "\n";
    return 1;
}
