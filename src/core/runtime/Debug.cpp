/*
 * Keeps recent log lines in memory and formats arguments for the game's log. A global object
 * listens to the log and stores each line with its time and level; a lock guards the ring, since
 * lines may arrive from other threads while Dump reads. The object registers itself when it is
 * first used, so lines logged earlier are not kept.
 */
#include "core/runtime/Debug.h"

#include "core/runtime/Collections.h"
#include "engine/base/Global.h"
#include "engine/base/system/DateTime.h"

#include <mutex>

namespace QZ {

namespace {

class KeptLines : public Tracked {
public:
    KeptLines() { LogListeners().Add(this, &KeptLines::Add); }

    List Get() {
        std::lock_guard guard(lock);
        return List(lines.ToArray());
    }

private:
    void Add(LogLevel level, std::string_view message) {
        const char* tag = level == LogLevel::Info ? " I:" : level == LogLevel::Warning ? " W:" : " E:";
        std::lock_guard guard(lock);
        lines.Push(ToText(DateTime::UtcNow()).append(tag).append(message));
    }

    std::mutex lock;
    // The ring holds one entry less than its slots: 255 lines.
    Collections::CircularBuffer lines{256};
};

Global<KeptLines> keptLines;

std::string FormatLogArgument(const Value& argument, std::string_view) {
    if (argument.IsNone()) return "null";
    const bool isCollection = argument.As<List>() || argument.As<Table>();
    // Empty when JSON can't express an item; the plain text form is used then.
    const auto json = isCollection ? JSON::Stringify(argument) : std::nullopt;
    return json ? *json : FormatArgument(argument, "");
}

}  // namespace

std::string Debug::FormatMessage(std::string_view message, std::span<const Value> arguments) {
    return FormatValues(message, arguments, FormatLogArgument);
}

void Debug::KeepLines() {
    *keptLines;
}

void Debug::Dump(Table& report) {
    report.Set("log", keptLines->Get());
}

}  // namespace QZ
