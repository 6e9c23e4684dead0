#pragma once

#include <cstdint>
#include <string>

namespace game {

/// The progress of the downloads that the start waits for: "Downloading   3/10    12 K/s". Empty when there are none.
std::string GetDownloadingText();
/// The size of the download, for the question whether to start it now.
std::string GetDownloadSizeText();
/// "  12 K/s"
std::string FormatDownloadSpeed(int64_t bytes);

}  // namespace game
