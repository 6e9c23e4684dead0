#include "service/net/Reader.h"

#include "core/bytes/Encoding.h"
#include "engine/base/system/Thread.h"
#include "service/net/ITcpClient.h"

#include <chrono>
#include <thread>

namespace QZ::Net {

namespace {

constexpr size_t kLongestLine = 64 * 1024;

size_t WaitForNext(ITcpClient& client, const std::stop_token& stop, Reader::Moment end, std::span<char> buffer) {
    using namespace std::chrono;
    const auto deadline = steady_clock::now() + milliseconds(client.ReadTimeout);
    while (!stop.stop_requested() && !Thread::StopToken().stop_requested()) {
        if (steady_clock::now() > end) throw NetworkError("Read Timed out");
        const int count = client.Read(buffer);
        if (count != 0) return std::max(count, 0);
        if (steady_clock::now() > deadline) throw NetworkError("Read Timed out");
        std::this_thread::sleep_for(milliseconds(1));
    }
    throw NetworkError("Read aborted", NetworkFailure::Unknown);
}

}  // namespace

Reader::Reader(ITcpClient& client, std::stop_token stop, Moment end)
    : next([&client, stop, end](std::span<char> buffer) { return WaitForNext(client, stop, end, buffer); }) {}

Reader::Reader(std::string_view bytes)
    : next([bytes](std::span<char> buffer) mutable {
          const size_t count = bytes.copy(buffer.data(), buffer.size());
          bytes.remove_prefix(count);
          return count;
      }) {}

std::string Reader::ReadLine() {
    std::string line;
    for (size_t count = 0; count < kLongestLine; ++count) {
        const std::string byte = Read(1);
        if (byte == "\n") return Encoding::GetString(line);
        if (byte != "\r") line += byte;
    }
    throw NetworkError("the server sends a line without end", NetworkFailure::BadServerResponse);
}

std::string Reader::Read(size_t count) {
    std::string bytes;
    for (size_t done = 0; done < count;) {
        // Grows with the data that arrives: the size is only the server's claim.
        bytes.resize(std::min<size_t>(count, done + 64 * 1024));
        const size_t come = next(std::span(bytes).subspan(done));
        if (come == 0) throw NetworkError("Read Failed");
        done += come;
    }
    return bytes;
}

std::string Reader::ReadSome() {
    std::string bytes(4096, '\0');
    bytes.resize(next(bytes));
    return bytes;
}

}  // namespace QZ::Net
