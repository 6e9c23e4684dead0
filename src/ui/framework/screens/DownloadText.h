#pragma once

#include <cstdint>
#include <string>

namespace game {

/// How the downloads come along that the start waits for: "Downloading   3/10    12 K/s". Empty when there are none.
std::string GetDownloadingText();
/// How much there is to download, for who may not want that now.
std::string GetDownloadSizeText();
/// "  12 K/s"
std::string FormatDownloadSpeed(int64_t bytes);

}  // namespace game
