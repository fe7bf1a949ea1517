#include "engine/draw/Image.h"

#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <sstream>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma GCC diagnostic pop

namespace engine {

Image::Image(int width, int height, uint32_t fill) : width_(std::max(width, 0)), height_(std::max(height, 0)) {
    pixels_.assign(static_cast<size_t>(width_) * height_, fill);
}

Color Image::At(int x, int y) const {
    if (IsEmpty()) return Color::Clear();
    uint32_t p = Row(Clamp(y, 0, height_ - 1))[Clamp(x, 0, width_ - 1)];
    return {(p & 255) / 255.0f, (p >> 8 & 255) / 255.0f, (p >> 16 & 255) / 255.0f, (p >> 24) / 255.0f};
}

void Image::Set(int x, int y, const Color& color) {
    if (x >= 0 && y >= 0 && x < width_ && y < height_) Row(y)[x] = color.Bytes();
}

Image Image::Cut(int x, int y, int width, int height) const {
    Image part(width, height);
    part.Paste(*this, -x, -y);
    return part;
}

void Image::Paste(const Image& other, int x, int y) {
    int left = std::max(x, 0), right = std::min(x + other.width_, width_);
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + other.height_, height_); ++row)
        std::copy_n(other.Row(row - y) + (left - x), right - left, Row(row) + left);
}

void Image::TurnOver() {
    for (int y = 0; y < height_ / 2; ++y) std::swap_ranges(Row(y), Row(y) + width_, Row(height_ - 1 - y));
}

void Image::DivideAlpha() {
    for (uint32_t& p : pixels_) {
        uint32_t alpha = p >> 24;
        if (alpha == 0 || alpha == 255) continue;
        uint32_t divided = alpha << 24;
        for (int shift = 0; shift < 24; shift += 8)
            divided |= std::min((p >> shift & 255) * 255 / alpha, 255u) << shift;
        p = divided;
    }
}

void Image::MultiplyAlpha() {
    for (uint32_t& p : pixels_) {
        uint32_t alpha = p >> 24;
        if (alpha == 255) continue;
        // Red and blue together, then green; the sum rounds as a division by 255 would.
        uint32_t redBlue = (p & 0xFF00FF) * alpha + 0x800080;
        uint32_t green = (p >> 8 & 0xFF) * alpha + 0x80;
        redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
        green = (green + (green >> 8)) >> 8;
        p = alpha << 24 | green << 8 | redBlue;
    }
}

namespace {

constexpr std::string_view kPngStart("\x89PNG\r\n\x1a\n\0\0\0\x0DIHDR", 16);
constexpr std::string_view kPlainPixels("\x08\x06\0\0\0", 5);  // 8 bits each for red, green, blue and opacity

uint32_t NumberAt(std::string_view bytes, size_t at) {
    uint32_t number = 0;
    for (size_t i = at; i < at + 4; ++i) number = number << 8 | static_cast<uint8_t>(bytes[i]);
    return number;
}

}  // namespace

// Decodes a PNG that EncodePng has written, ten times as fast as others. Empty for any other PNG.
static Image DecodePlainPng(std::string_view bytes, int width, int height) {
    constexpr size_t kData = 33;  // where the chunk after the header begins
    if (bytes.size() < kData + 12 || !bytes.starts_with(kPngStart) || bytes.substr(24, 5) != kPlainPixels) return {};
    size_t length = NumberAt(bytes, kData);
    if (bytes.substr(kData + 4, 4) != "IDAT" || length > bytes.size() - kData - 12) return {};
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data() + kData + 8));
    stream.avail_in = static_cast<uInt>(length);
    if (inflateInit(&stream) != Z_OK) return {};
    auto read = [&](void* to, size_t size) {
        stream.next_out = static_cast<Bytef*>(to);
        stream.avail_out = static_cast<uInt>(size);
        inflate(&stream, Z_SYNC_FLUSH);
        return stream.avail_out == 0;
    };
    Image image(width, height);
    bool good = true;
    for (int y = 0; y < height && good; ++y) {
        char kind;  // filter type of the row; 0: none
        good = read(&kind, 1) && kind == 0 && read(image.Row(y), static_cast<size_t>(width) * 4);
    }
    inflateEnd(&stream);
    if (!good) image = {};
    return image;
}

Image Image::Decode(std::string_view bytes, int maxSide, std::string* problem) {
    auto fail = [&](std::string why) {
        if (problem) *problem = std::move(why);
        return Image();
    };
    auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    int size = static_cast<int>(std::min<size_t>(bytes.size(), 1 << 30));
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(data, size, &width, &height, &channels)) return fail("neither PNG nor JPEG");
    if (width < 1 || height < 1 || width > maxSide || height > maxSide)
        return fail(Str("a picture of ", width, " x ", height, " is too large"));
    if (Image plain = DecodePlainPng(bytes, width, height); !plain.IsEmpty()) return plain;
    stbi_uc* decoded = stbi_load_from_memory(data, size, &width, &height, &channels, 4);
    if (!decoded) return fail(stbi_failure_reason());
    Image image(width, height);
    std::memcpy(image.Pixels(), decoded, image.pixels_.size() * 4);
    stbi_image_free(decoded);
    return image;
}

Image Image::Load(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::stringstream bytes;
    bytes << file.rdbuf();
    std::string problem = "no such file";
    Image image = file ? Decode(bytes.view(), kMaxSide, &problem) : Image();
    if (image.IsEmpty()) Log::Error(Str("picture ", path, ": ", problem));
    return image;
}

std::string Image::EncodePng() const {
    std::string png(kPngStart.substr(0, 8));
    auto number = [](uint32_t n) {
        return std::string{static_cast<char>(n >> 24), static_cast<char>(n >> 16), static_cast<char>(n >> 8),
                           static_cast<char>(n)};
    };
    auto chunk = [&](const char* type, const std::string& data) {
        std::string body = type + data;
        png += number(static_cast<uint32_t>(data.size())) + body;
        png += number(static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(body.data()), body.size())));
    };
    chunk("IHDR", number(width_) + number(height_) + std::string(kPlainPixels));
    std::string rows;
    rows.reserve((static_cast<size_t>(width_) * 4 + 1) * height_);
    for (int y = 0; y < height_; ++y) {
        rows += '\0';  // filter type: none
        rows.append(reinterpret_cast<const char*>(Row(y)), static_cast<size_t>(width_) * 4);
    }
    uLongf length = compressBound(rows.size());
    std::string packed(length, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &length, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 4);
    packed.resize(length);
    chunk("IDAT", packed);
    chunk("IEND", "");
    return png;
}

bool Image::SavePng(const std::string& path) const {
    std::ofstream file(path, std::ios::binary);
    std::string png = EncodePng();
    file.write(png.data(), static_cast<std::streamsize>(png.size()));
    file.close();
    if (file) return true;
    Log::Error(Str("picture ", path, " cannot be written"));
    return false;
}

}  // namespace engine
