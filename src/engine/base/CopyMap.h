#pragma once

#include <unordered_map>

namespace engine {

class Object;

/// Which object stands for which while a tree is cloned, so that references inside it turn to the copy.
class CopyMap {
public:
    void Add(const Object* original, Object* copy);
    /// The copy, or the original itself when it lies outside the cloned tree.
    Object* Find(Object* original) const;

private:
    std::unordered_map<const Object*, Object*> copies;
};

}  // namespace engine
