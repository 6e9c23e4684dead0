#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"

#include <string>

namespace game {

/// Names a particle template by its file.
struct ParticleSystemReference {
    DESCRIBE_RECORD(ParticleSystemReference)
    std::string fileName;

    /// The file's name without folders and extension, which is the name of its pool.
    std::string Name() const;
    bool Valiad() const { return !fileName.empty(); }
};

}  // namespace game
