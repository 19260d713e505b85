/*
 * Inflates a whole zlib or gzip stream in memory, chunk by chunk, with a limit on both input and
 * output. The macro must precede zlib.h, which then declares the input pointer const.
 */
#define ZLIB_CONST
#include <zlib.h>
#include <stdexcept>
#include "host/game_script_handler.h"

namespace host {

std::string GameScriptHandler::analyzeCompressedData(std::string_view data) {
  constexpr size_t maxSize = 16 << 20;        // a few kilobytes can stand for gigabytes
  constexpr int zlibOrGzip = MAX_WBITS + 32;  // told apart by their headers
  if (data.size() > maxSize) throw std::runtime_error("the compressed data are too large");

  z_stream stream{.next_in = reinterpret_cast<const Bytef*>(data.data()), .avail_in = static_cast<uInt>(data.size())};
  if (inflateInit2(&stream, zlibOrGzip) != Z_OK) throw std::bad_alloc();
  // Frees zlib's state on every way out, also when an error is thrown below.
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> release(&stream, inflateEnd);

  std::string inflated;
  for (int status = Z_OK; status != Z_STREAM_END;) {
    Bytef chunk[16 << 10];
    stream.next_out = chunk;
    stream.avail_out = sizeof chunk;
    // Input that ends early leaves no progress to make, so zlib reports an error instead of
    // looping forever.
    status = inflate(&stream, Z_NO_FLUSH);
    if (status != Z_OK && status != Z_STREAM_END) {
      throw std::runtime_error(fmt::format("damaged compressed data: {}", stream.msg ? stream.msg : "cut off"));
    }
    inflated.append(reinterpret_cast<const char*>(chunk), sizeof chunk - stream.avail_out);
    // Checked after each chunk, so the output exceeds the limit by at most one chunk.
    if (inflated.size() > maxSize) throw std::runtime_error("the compressed data inflate to too much");
  }
  return inflated;
}

}  // namespace host
