#include "protocol/Envelopes.h"

#include <zlib.h>

#include "protocol/envelope.h"
#include "protocol/GameDTO.h"
#include "protocol/req.h"

namespace vazizo {

static constexpr size_t LongestPlain = 80;

std::string Deflated(const std::string& bytes) {
    uLongf size = compressBound(bytes.size());
    std::string result(size, '\0');
    compress(reinterpret_cast<Bytef*>(result.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    result.resize(size);
    return result;
}

// The output grows as needed, because the size that the sender claims can't be trusted. Fails above GameDTO::MaxBytes.
bool Inflate(const std::string& compressed, std::string& bytes) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) return false;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(compressed.data()));
    stream.avail_in = static_cast<uInt>(compressed.size());
    int state = Z_OK;
    while (state == Z_OK && bytes.size() <= GameDTO::MaxBytes) {
        char chunk[16 << 10];
        stream.next_out = reinterpret_cast<Bytef*>(chunk);
        stream.avail_out = sizeof chunk;
        state = inflate(&stream, Z_NO_FLUSH);
        bytes.append(chunk, sizeof chunk - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END && bytes.size() <= GameDTO::MaxBytes;
}

bool AddEnvelope(const req& request, envelope& result, std::string* error) {
    std::string bytes;
    if (!GameDTO::Write(request, bytes, error)) return false;
    result = {};
    if (bytes.size() <= LongestPlain) {
        result.uncompressed_data = request;
        return true;
    }
    result.compression_type = envelope::compression_type_enum::compressed;
    result.compressed_data = Deflated(bytes);
    result.uncompressed_size = static_cast<int32_t>(bytes.size());
    return true;
}

bool RemoveEnvelope(envelope received, Nested<req>& request, std::string* error) {
    request.Clear();
    if (received.compression_type == envelope::compression_type_enum::uncompressed) {
        request = std::move(received.uncompressed_data);
        return true;
    }
    std::string bytes;
    if (!Inflate(received.compressed_data.value_or(""), bytes)) {
        if (error) *error = "envelope.compressed_data is broken or too long";
        return false;
    }
    if (GameDTO::Read(bytes, request.Make(), error)) return true;
    request.Clear();
    return false;
}

}  // namespace vazizo
