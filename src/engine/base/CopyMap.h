#pragma once

#include <unordered_map>

namespace engine {

class Object;

/// Maps the originals of a tree that is being cloned to their copies, so that references inside it lead to the copies.
class CopyMap {
public:
    void Add(const Object* original, Object* copy);
    /// The copy, or the original itself when it lies outside the cloned tree.
    Object* Find(Object* original) const;

private:
    std::unordered_map<const Object*, Object*> copies;
};

}  // namespace engine
