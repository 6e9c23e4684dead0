/*
 * Stores pairs in a hash map; adding an original again replaces its copy.
 */
#include "engine/base/CopyMap.h"

namespace engine {

void CopyMap::Add(const Object* original, Object* copy) {
    copies[original] = copy;
}

Object* CopyMap::Find(Object* original) const {
    auto copy = copies.find(original);
    return copy == copies.end() ? original : copy->second;
}

}  // namespace engine
