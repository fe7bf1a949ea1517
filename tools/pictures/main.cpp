// Turns the drawings of content/pictures into what the game loads: texture pages with many pictures each, and
// table.txt, which has the place of each picture. Run by the build; only changed drawings are rendered again.
//
//     pictures DRAWINGS GENERATED OUTPUT
//
// GENERATED is a second folder of drawings, made by scripts.
//
// Beside the drawings, to-draw.txt lists pictures that nobody has drawn yet, each with its size in units and, if it has
// one, its border: "ui/Button 200 80 24". They get plain placeholders.
//
// A file may be a sheet of several pictures: each <svg id="Coin" width="64" height="64"> in ui/money.svg is one, here
// "ui/Coin". Everything else in the sheet, such as gradients, can be used by all of them. colors.css applies to all
// drawings.
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <pugixml.hpp>
#include <sstream>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Image.h"

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_rect_pack.h>
#pragma GCC diagnostic pop

extern char** environ;

namespace {

namespace fs = std::filesystem;
using namespace engine;

constexpr int kPageSide = 2048;
constexpr int kMargin = 4;        // around each picture, filled with its edge pixels, so that neighbours don't bleed in
constexpr int kAloneSide = 1024;  // pictures with a longer side get a page of their own

struct Picture {
    std::string name, drawing;
    float width = 0, height = 0;  // units
    float scale = 1;
    std::string pivot = "0.5 0.5", border = "0 0 0 0";
    std::string alone;  // "repeat" or "clamp" if it has a texture of its own
    fs::path painted;
    int page = 0, x = 0, y = 0;

    int PixelWidth() const { return std::max(1, static_cast<int>(std::lround(width * scale))); }
    int PixelHeight() const { return std::max(1, static_cast<int>(std::lround(height * scale))); }
    std::string Group() const { return name.substr(0, name.find('/')); }
};

struct Problem {
    std::string text;
};

std::string ReadFile(const fs::path& path) {
    std::stringstream text;
    text << std::ifstream(path, std::ios::binary).rdbuf();
    return text.str();
}

// Doesn't write an unchanged file, so that nothing that depends on it is made again.
void WriteFile(const fs::path& path, const std::string& text) {
    if (fs::exists(path) && ReadFile(path) == text) return;
    std::ofstream(path, std::ios::binary) << text;
}

Picture Describe(const std::string& name, std::string drawing) {
    Picture picture{name, std::move(drawing)};
    pugi::xml_document document;
    auto result = document.load_buffer(picture.drawing.data(), picture.drawing.size());
    pugi::xml_node svg = document.child("svg");
    if (!result || !svg) throw Problem{Str(name, ".svg is no drawing: ", result.description())};
    picture.width = svg.attribute("width").as_float();
    picture.height = svg.attribute("height").as_float();
    if (picture.width <= 0 || picture.height <= 0) throw Problem{Str(name, ".svg needs a width and a height")};
    picture.scale = svg.attribute("data-scale").as_float(1);
    picture.pivot = svg.attribute("data-pivot").as_string("0.5 0.5");
    std::string border = svg.attribute("data-border").as_string("0 0 0 0");
    picture.border = border.find(' ') == border.npos ? Str(border, " ", border, " ", border, " ", border) : border;
    picture.alone = svg.attribute("data-alone").value();
    if (picture.alone.empty() && std::max(picture.PixelWidth(), picture.PixelHeight()) > kAloneSide)
        picture.alone = "clamp";
    if (!picture.alone.empty() && picture.alone != "repeat" && picture.alone != "clamp")
        throw Problem{Str(name, ".svg: data-alone is 'repeat' or 'clamp'")};
    return picture;
}

// Adds the picture of a file, or all pictures of a sheet.
void DescribeFile(const fs::path& file, const fs::path& drawings, std::vector<Picture>& pictures) {
    std::string name = fs::relative(file, drawings).replace_extension().generic_string(), drawing = ReadFile(file);
    pugi::xml_document sheet;
    sheet.load_buffer(drawing.data(), drawing.size());
    pugi::xml_node root = sheet.child("svg");
    if (!root.child("svg")) return pictures.push_back(Describe(name, std::move(drawing)));
    std::string folder = name.substr(0, name.rfind('/') + 1);
    for (pugi::xml_node part : root.children("svg")) {
        pugi::xml_document alone;
        pugi::xml_node svg = alone.append_copy(part);
        svg.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
        for (pugi::xml_node shared : root.children())
            if (std::string_view(shared.name()) != "svg") svg.prepend_copy(shared);
        std::ostringstream text;
        alone.save(text, "", pugi::format_raw);
        pictures.push_back(Describe(folder + part.attribute("id").value(), text.str()));
    }
}

std::string Placeholder(const std::string& name, float width, float height, const std::string& border) {
    unsigned hue = 0;
    for (char c : name) hue = (hue * 31 + static_cast<unsigned char>(c)) % 360;
    float side = std::min(width, height), line = std::max(side / 24, 1.0f);
    std::string label = name.substr(name.rfind('/') + 1);
    float letters = std::min(side / 3, width / (0.65f * label.size() + 1));
    return Str("<svg xmlns='http://www.w3.org/2000/svg' width='", width, "' height='", height, "' data-border='",
               border.empty() ? "0" : border, "'><rect x='", line, "' y='", line, "' width='", width - 2 * line,
               "' height='", height - 2 * line, "' rx='", side / 8, "' fill='hsl(", hue, ",45%,70%)' stroke='hsl(", hue,
               ",45%,40%)' stroke-width='", line, "'/><text x='50%' y='", height / 2 + letters / 3,
               "' text-anchor='middle' font-family='sans-serif' font-size='", letters, "' fill='hsl(", hue,
               ",45%,25%)'>", label, "</text></svg>");
}

std::vector<Picture> FindPictures(const fs::path& drawings, const fs::path& generated) {
    std::vector<Picture> pictures;
    for (const fs::path& folder : {drawings, generated})
        for (const auto& file : fs::recursive_directory_iterator(folder))
            if (file.path().extension() == ".svg") DescribeFile(file.path(), folder, pictures);
    std::istringstream missing(ReadFile(drawings / "to-draw.txt"));
    for (std::string line; std::getline(missing, line);) {
        std::istringstream words(line);
        std::string name, border;
        float width = 0, height = 0;
        if (!(words >> name) || name[0] == '#') continue;
        words >> width >> height >> border;
        if (width <= 0 || height <= 0)
            throw Problem{Str("to-draw.txt: '", line, "' needs a name, a width and a height")};
        if (std::any_of(pictures.begin(), pictures.end(), [&](const Picture& p) { return p.name == name; }))
            throw Problem{Str("to-draw.txt: ", name, " has been drawn")};
        pictures.push_back(Describe(name, Placeholder(name, width, height, border)));
    }
    std::sort(pictures.begin(), pictures.end(), [](const Picture& a, const Picture& b) { return a.name < b.name; });
    for (size_t i = 0; i < pictures.size(); ++i) {
        const std::string& name = pictures[i].name;
        if (name.find(' ') != name.npos) throw Problem{Str("'", name, "': names of pictures have no spaces")};
        if (i > 0 && name == pictures[i - 1].name) throw Problem{Str(name, " is drawn twice")};
    }
    return pictures;
}

bool Run(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process;
    int status = 1;
    return posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) == 0 &&
           waitpid(process, &status, 0) == process && status == 0;
}

// Calls `work` for every index on all processors. Throws the first problem.
template <class Work>
void InParallel(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::atomic<bool> failed = false;
    Problem problem;
    auto worker = [&] {
        for (size_t i = next++; i < count && !failed; i = next++) {
            try {
                work(i);
            } catch (const Problem& p) {
                if (!failed.exchange(true)) problem = p;
            }
        }
    };
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) threads.emplace_back(worker);
    for (std::thread& thread : threads) thread.join();
    if (failed) throw problem;
}

// Renders each different drawing into a file that is named after a hash of its content, so known ones are skipped.
void Paint(std::vector<Picture>& pictures, const fs::path& colors, const fs::path& folder) {
    fs::create_directories(folder);
    const std::string style = ReadFile(colors);
    std::vector<Picture*> unknown;
    for (Picture& picture : pictures) {
        uint64_t hash = 14695981039346656037u;
        for (unsigned char c : Str(picture.scale, style, picture.drawing)) hash = (hash ^ c) * 1099511628211u;
        picture.painted = folder / Str(hash, ".png");
        if (!fs::exists(picture.painted)) unknown.push_back(&picture);
    }
    InParallel(unknown.size(), [&](size_t i) {
        const Picture& picture = *unknown[i];
        fs::path drawing = fs::path(picture.painted).replace_extension(Str(i, ".svg"));
        fs::path painting = fs::path(picture.painted).replace_extension(Str(i, ".part"));
        std::ofstream(drawing, std::ios::binary) << picture.drawing;
        bool done = Run({"rsvg-convert", "--stylesheet", colors.string(), "--width", Str(picture.PixelWidth()),
                         "--height", Str(picture.PixelHeight()), "--output", painting.string(), drawing.string()});
        fs::remove(drawing);
        if (!done) throw Problem{Str("rsvg-convert cannot paint ", picture.name)};
        fs::rename(painting, picture.painted);
    });
    for (const auto& file : fs::directory_iterator(folder))
        if (std::none_of(pictures.begin(), pictures.end(), [&](const Picture& p) { return p.painted == file.path(); }))
            fs::remove(file.path());
}

// Pictures of one folder are often drawn together, so they are put on the same page if they fit. Returns the number of
// pages.
int Pack(std::vector<Picture>& pictures) {
    std::vector<Picture*> left;
    for (Picture& picture : pictures)
        if (picture.alone.empty()) left.push_back(&picture);
    int page = 0;
    for (; !left.empty(); ++page) {
        std::vector<stbrp_node> nodes(kPageSide);
        stbrp_context context;
        stbrp_init_target(&context, kPageSide, kPageSide, nodes.data(), kPageSide);
        std::vector<Picture*> rest;
        for (size_t from = 0, to; from < left.size(); from = to) {
            std::vector<stbrp_rect> rects;
            for (to = from; to < left.size() && left[to]->Group() == left[from]->Group(); ++to)
                rects.push_back({static_cast<int>(to), left[to]->PixelWidth() + 2 * kMargin,
                                 left[to]->PixelHeight() + 2 * kMargin});
            stbrp_pack_rects(&context, rects.data(), static_cast<int>(rects.size()));
            for (const stbrp_rect& rect : rects) {
                Picture* picture = left[rect.id];
                if (!rect.was_packed) {
                    rest.push_back(picture);
                    continue;
                }
                picture->page = page;
                picture->x = rect.x + kMargin;
                picture->y = rect.y + kMargin;
            }
        }
        left = std::move(rest);
    }
    return page;
}

// Repeats the outermost pixels all around the picture.
void PasteWithMargin(Image& page, const Image& picture, int x, int y) {
    page.Paste(picture, x, y);
    int right = x + picture.Width() - 1, bottom = y + picture.Height() - 1;
    for (int row = y; row <= bottom; ++row)
        for (int i = 1; i <= kMargin; ++i) {
            page.Row(row)[x - i] = page.Row(row)[x];
            page.Row(row)[right + i] = page.Row(row)[right];
        }
    Image top = page.Cut(x - kMargin, y, picture.Width() + 2 * kMargin, 1);
    Image low = page.Cut(x - kMargin, bottom, picture.Width() + 2 * kMargin, 1);
    for (int i = 1; i <= kMargin; ++i) {
        page.Paste(top, x - kMargin, y - i);
        page.Paste(low, x - kMargin, bottom + i);
    }
}

Image LoadPainted(const Picture& picture) {
    Image image = Image::Load(picture.painted.string());
    if (image.IsEmpty()) throw Problem{Str(picture.name, " was painted wrongly")};
    return image;
}

int PageHeight(const std::vector<Picture>& pictures, int page) {
    int height = 4;
    for (const Picture& picture : pictures)
        if (picture.alone.empty() && picture.page == page)
            height = std::max(height, picture.y + picture.PixelHeight() + kMargin);
    return (height + 3) / 4 * 4;
}

void WritePages(const std::vector<Picture>& pictures, int pages, const fs::path& output) {
    InParallel(pages, [&](size_t page) {
        Image image(kPageSide, PageHeight(pictures, static_cast<int>(page)));
        for (const Picture& picture : pictures)
            if (picture.alone.empty() && picture.page == static_cast<int>(page))
                PasteWithMargin(image, LoadPainted(picture), picture.x, picture.y);
        WriteFile(output / Str("page-", page, ".png"), image.EncodePng());
    });
}

std::string FileNameOf(const Picture& alone) {
    return Replace(alone.name, "/", ".");
}

// Also deletes the files of pictures that no longer exist.
void WriteTable(const std::vector<Picture>& pictures, int pages, const fs::path& output) {
    std::string table;
    std::vector<std::string> files;
    auto line = [&](const Picture& p) {
        table += Str("picture ", p.name, " ", p.x, " ", p.y, " ", p.PixelWidth(), " ", p.PixelHeight(), " ", p.width,
                     " ", p.height, " ", p.pivot, " ", p.border, "\n");
    };
    for (int page = 0; page < pages; ++page) {
        files.push_back(Str("page-", page, ".png"));
        table += Str("page page-", page, " ", kPageSide, " ", PageHeight(pictures, page), " atlas\n");
        for (const Picture& p : pictures)
            if (p.alone.empty() && p.page == page) line(p);
    }
    for (const Picture& p : pictures) {
        if (p.alone.empty()) continue;
        table += Str("page ", FileNameOf(p), " ", p.PixelWidth(), " ", p.PixelHeight(), " ", p.alone, "\n");
        line(p);
        files.push_back(FileNameOf(p) + ".png");
        WriteFile(output / files.back(), ReadFile(p.painted));
    }
    WriteFile(output / "table.txt", table);
    for (const auto& file : fs::directory_iterator(output))
        if (file.path().extension() == ".png" &&
            std::find(files.begin(), files.end(), file.path().filename().string()) == files.end())
            fs::remove(file.path());
}

}  // namespace

int main(int count, char** words) {
    if (count != 4) return Log::Error("usage: pictures DRAWINGS GENERATED OUTPUT"), 2;
    try {
        fs::path output = words[3];
        std::vector<Picture> pictures = FindPictures(words[1], words[2]);
        Paint(pictures, fs::path(words[1]) / "colors.css", output / "painted");
        int pages = Pack(pictures);
        WritePages(pictures, pages, output);
        WriteTable(pictures, pages, output);
    } catch (const Problem& problem) {
        return Log::Error(Str("pictures: ", problem.text)), 1;
    } catch (const fs::filesystem_error& problem) {
        return Log::Error(Str("pictures: ", problem.what())), 1;
    }
}
