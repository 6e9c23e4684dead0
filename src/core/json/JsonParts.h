#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <filesystem>
#include <optional>

/// JSON files to which each feature adds a part of its own: those in a folder "NAME.d" belong to "NAME.json". Tables
/// are joined name by name and lists end to end; of other values the last one counts.
namespace QZ::JsonParts {

/// Merges the files of a folder into a tree, in the order of their names. Gives the first that is no JSON table.
std::optional<std::filesystem::path> Add(engine::Value& tree, const std::filesystem::path& folder);

/// The file with its parts; none if any of them is no JSON table.
engine::Value Read(const std::filesystem::path& file);

}  // namespace QZ::JsonParts
