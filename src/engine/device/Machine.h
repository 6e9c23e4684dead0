#pragma once

#include <string>

namespace engine {

/// The machine that the program runs on, as its system describes it. What the system doesn't tell is empty. A test may
/// set other values.
struct Machine {
    Machine();

    /// As "Debian GNU/Linux 12 (bookworm)".
    std::string system;
    std::string model;
    std::string processor;
    int processorCount = 1;
    /// In megabytes.
    int memory = 0;
    /// The person's language and country, as "zh_TW", "en_US" or "de".
    std::string locale;
    /// The hardware address of the network card, as "02:42:ac:11:00:02".
    std::string networkAddress;
};

Machine& GetMachine();

}  // namespace engine
