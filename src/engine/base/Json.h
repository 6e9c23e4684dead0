#pragma once

#include "engine/base/Value.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

/// How deep lists and tables may lie in each other, so that no text and no tree can exhaust a small thread's stack.
constexpr int kMaxJsonDepth = 256;

/// Ready JSON inside a tree, written as it stands: Value::Of(JsonFragment{"[1,2]"}).
struct JsonFragment {
    std::string JsonString;
};

/// A malformed number, or a text that is nested too deep.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The tree in a text; its numbers are doubles. Reading is lenient: commas may be missing or repeated, and what follows
/// the first complete value is ignored. Gives none for what isn't JSON and throws JsonError for a bad number.
Value ParseJson(std::string_view text);

/// Compact JSON in plain ASCII, or nothing when the tree holds something that JSON can't express; that is logged.
std::optional<std::string> WriteJson(const Value& value);

}  // namespace engine
