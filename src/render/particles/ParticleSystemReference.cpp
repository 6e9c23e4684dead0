/*
 * Cuts a path after its last slash of either kind and before the last dot, so "fx/Sparks.v2.asset"
 * gives "Sparks.v2"; a name without a dot stays whole.
 */
#include "render/particles/ParticleSystemReference.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(ParticleSystemReference, fileName)

std::string ParticleSystemReference::Name() const {
    const size_t separator = fileName.find_last_of("/\\");
    const std::string name = separator == std::string::npos ? fileName : fileName.substr(separator + 1);
    return name.substr(0, name.rfind('.'));
}

}  // namespace game
