/*
 * Collects facts about the computer from files under /etc, /proc and /sys, from environment
 * variables and from system calls. Everything is read while a Machine is constructed, and
 * GetMachine() hands out one shared instance that keeps those values. The helpers give "" or a
 * default when their source is missing, so an unusual system yields gaps, not errors.
 */
#include "engine/device/Machine.h"

#include "engine/base/Global.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <cstdlib>
#include <sys/utsname.h>
#include <thread>
#include <unistd.h>

namespace engine {

namespace fs = std::filesystem;

/// The value of a name in a file of lines like `NAME="value"` or `name : value`, without quotes; "" if it is missing.
static std::string FindFact(const fs::path& file, std::string_view name) {
    for (const std::string& line : Split(ReadFile(file).value_or(""), '\n')) {
        if (!line.starts_with(name)) continue;
        // The first separator counts and later ones stay in the value: `PRETTY_NAME="A: B"` gives
        // `A: B`.
        const size_t value = line.find_first_of("=:");
        if (value != line.npos) return Replace(Trim(std::string_view(line).substr(value + 1)), "\"", "");
    }
    return "";
}

static std::string ReadModel() {
    // PCs and boards.
    for (const char* file : {"/sys/class/dmi/id/product_name", "/proc/device-tree/model"}) {
        auto model = ReadFile(file);
        // The device tree ends its strings with a zero byte, which going through c_str() cuts off.
        if (model) return std::string(Trim(model->c_str()));
    }
    utsname machine;
    return uname(&machine) == 0 ? machine.machine : "";
}

static std::string ReadLocale() {
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const std::string_view value = std::getenv(variable) ? std::getenv(variable) : "";
        // As in "de_DE.UTF-8@euro".
        const std::string locale(value.substr(0, value.find_first_of(".@")));
        // A variable that is set but empty counts as unset, so the next one is asked. "C" and
        // "POSIX" name no language.
        if (!locale.empty()) return locale == "C" || locale == "POSIX" ? "en_US" : locale;
    }
    return "en_US";
}

/// The hardware address of the first network card that isn't virtual; wireless ones come first.
static std::string ReadNetworkAddress() {
    std::vector<std::pair<bool, std::string>> cards;
    std::error_code error;
    for (const fs::path& card : fs::directory_iterator("/sys/class/net", error)) {
        // Cards are sorted by this flag first, and false comes before true: {false, wlan0} wins
        // over {true, eth0}.
        if (fs::exists(card / "device")) cards.emplace_back(!fs::exists(card / "wireless"), card);
    }
    if (cards.empty()) return "";
    return std::string(Trim(ReadFile(std::ranges::min(cards).second + "/address").value_or("")));
}

// Dividing the pages by 1024 before multiplying keeps the numbers small: 4194304 pages of 4096
// bytes become 4096, then 16777216, then 16384 megabytes. The processor count may be reported as 0
// when it is unknown, hence the lower bound of 1.
Machine::Machine()
    : system(FindFact("/etc/os-release", "PRETTY_NAME")),
      model(ReadModel()),
      processor(FindFact("/proc/cpuinfo", "model name")),
      processorCount(std::max(1u, std::thread::hardware_concurrency())),
      memory(int(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024)),
      locale(ReadLocale()),
      networkAddress(ReadNetworkAddress()) {}

Machine& GetMachine() {
    static Global<Machine> device;
    return *device;
}

}  // namespace engine
