// sounds SOURCES OUTPUT: makes a .wav file for every sound in the .sound files in SOURCES, and a plain placeholder for
// every name in to-make.txt. Only changed sounds are made again.
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "engine/base/Text.h"
#include "tools/sounds/Evaluator.h"

namespace fs = std::filesystem;
using namespace sounds;

namespace {

struct Job {
    std::string name;
    const SoundSource* source;
    int variant;
    uint64_t mark;  // a hash of everything from which the sound is made
};

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + ": can't be read");
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

uint64_t Mark(std::string_view text, uint64_t mark = 14695981039346656037ull) {
    for (char c : text) mark = (mark ^ static_cast<unsigned char>(c)) * 1099511628211ull;
    return mark;
}

// Adds the sources of all definitions that a text uses, and of the definitions that these use.
void Follow(std::string_view text, const Scope& globals, std::set<std::string>& sources) {
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) ++end;
        const auto found = globals.definitions.find(std::string(text.substr(at, end - at)));
        if (found != globals.definitions.end() && sources.insert(found->second->source).second)
            Follow(found->second->source, globals, sources);
        at = end + 1;
    }
}

// A soft tone for each name that has no source yet; its pitch depends on the name.
std::string Placeholders(const std::string& list) {
    std::string text;
    std::istringstream lines(list);
    for (std::string line; std::getline(lines, line);) {
        const std::string name(engine::Trim(line.substr(0, line.find('#'))));
        if (name.empty()) continue;
        const uint64_t pitch = 300 + Mark(name) % 400;
        text += engine::Str("sound ", name, "\n    level -6\n    0: sine(", pitch, ") * decay(0.15, 0.005)\n");
    }
    return text;
}

std::map<std::string, uint64_t> ReadMade(const fs::path& path) {
    std::map<std::string, uint64_t> made;
    std::ifstream file(path);
    std::string name;
    uint64_t mark = 0;
    while (file >> name >> mark) made[name] = mark;
    return made;
}

std::vector<Job> FindJobs(const std::vector<SourceFile>& files, const Scope& globals, uint64_t tool) {
    std::vector<Job> jobs;
    std::set<std::string> names;
    for (const SourceFile& file : files) {
        for (const SoundSource& sound : file.sounds) {
            std::set<std::string> sources;
            Follow(sound.source, globals, sources);
            uint64_t mark = Mark(sound.source, tool);
            for (const std::string& source : sources) mark = Mark(source, mark);
            for (int i = 0; i < std::max(sound.variants, 1); ++i) {
                const std::string name = sound.variants > 0 ? engine::Str(sound.name, i) : sound.name;
                if (!names.insert(name).second) throw SourceError(sound.place, "there is a second '" + name + "'");
                jobs.push_back({name, &sound, i, mark});
            }
        }
    }
    // Loops take longest, so they are made first; otherwise one core might still be busy at the end.
    std::stable_partition(jobs.begin(), jobs.end(), [](const Job& job) { return job.source->loop != nullptr; });
    return jobs;
}

std::vector<SourceFile> ReadSources(const fs::path& folder) {
    std::vector<fs::path> paths;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".sound") paths.push_back(entry.path());
    std::sort(paths.begin(), paths.end());
    std::vector<SourceFile> files;
    for (const fs::path& path : paths) files.push_back(ParseSounds(path.string(), ReadFile(path)));
    const fs::path toMake = folder / "to-make.txt";
    if (fs::exists(toMake)) files.push_back(ParseSounds(toMake.string(), Placeholders(ReadFile(toMake))));
    return files;
}

std::shared_ptr<Scope> ShareDefinitions(const std::vector<SourceFile>& files) {
    auto globals = std::make_shared<Scope>();
    for (const SourceFile& file : files) {
        for (const DefinitionPtr& definition : file.definitions)
            if (!globals->definitions.emplace(definition->name, definition).second)
                throw SourceError(definition->body->place, "there is a second '" + definition->name + "'");
    }
    return globals;
}

void MakeAll(const fs::path& sources, const fs::path& output) {
    const std::vector<SourceFile> files = ReadSources(sources);
    const std::shared_ptr<Scope> globals = ShareDefinitions(files);
    const std::vector<Job> jobs = FindJobs(files, *globals, Mark(ReadFile("/proc/self/exe")));

    fs::create_directories(output);
    const fs::path madePath = output / "made.txt";
    const std::map<std::string, uint64_t> before = ReadMade(madePath);
    std::map<std::string, uint64_t> made;
    std::string errors;
    std::mutex lock;
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t n = next++; n < jobs.size(); n = next++) {
            const Job& job = jobs[n];
            const fs::path path = output / (job.name + ".wav");
            const auto old = before.find(job.name);
            const bool current = old != before.end() && old->second == job.mark && fs::exists(path);
            std::string error;
            try {
                if (!current && !WriteWav(Render(*job.source, job.variant, globals), path.string()))
                    error = path.string() + ": can't be written";
            } catch (const std::exception& e) {
                error = e.what();
            }
            std::lock_guard guard(lock);
            if (error.empty())
                made[job.name] = job.mark;
            else
                errors += error + "\n";
        }
    };
    std::vector<std::thread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
    for (std::thread& worker : workers) worker.join();

    for (const auto& [name, mark] : before)
        if (!made.count(name)) fs::remove(output / (name + ".wav"));
    std::ofstream file(madePath, std::ios::trunc);
    for (const auto& [name, mark] : made) file << name << ' ' << mark << '\n';
    if (!errors.empty()) throw std::runtime_error(errors);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: sounds SOURCES OUTPUT\n");
        return 2;
    }
    try {
        MakeAll(arguments[1], arguments[2]);
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
