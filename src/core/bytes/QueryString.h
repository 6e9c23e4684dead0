#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <string>
#include <string_view>

/// The part of an address behind the "?": "name=value&other=value".
namespace QZ::QueryString {

/// The decoded names and values, all of them texts. Takes a whole address too.
Table Parse(std::string_view query);

/// Writes each UTF-16 unit that isn't plain as "%" and its number, so "é" gives "%E9" and "中" gives "%4E2D": the
/// server expects it so.
std::string Escape(std::string_view text);
/// Writes each byte of the UTF-8 text that isn't plain as "%" and its number, as all other addresses need it; Parse
/// reads it back.
std::string EscapeUtf8(std::string_view text);

// These throw std::invalid_argument when a value is none.

std::string Stringify(const Table& table);
/// For everybody but the game's server: escapes the UTF-8 bytes.
std::string StringifyUtf8(const Table& table);
/// In the order of the names, as the server does to check a signature.
std::string StringifySorted(const Table& table);

}  // namespace QZ::QueryString
