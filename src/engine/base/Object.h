#pragma once

#include "engine/base/Class.h"
#include "engine/base/Ref.h"

#include <string>

namespace engine {

/// Base of everything that templates can create and references can point at: scene objects, components, assets.
class Object : public Tracked {
public:
    static const Class& StaticClass();
    virtual const Class& GetClass() const = 0;

    /// Scene objects and assets are named by data; a component answers with its object's name.
    virtual const std::string& GetName() const = 0;

    /// The name and the class, as log lines and messages show it: "Door (Switch)".
    std::string GetLogName() const;

    /// The objects that stand together with this one: a scene object and its components. A reference field takes the
    /// first of them that fits.
    virtual std::vector<Object*> Together() { return {this}; }

    /// Takes the object from its owner, to destroy it.
    virtual std::unique_ptr<Object> Release() { return std::unique_ptr<Object>(this); }

    /// The first of this object and those of Together() that has type T, or null.
    template <class T>
    T* Find() {
        for (Object* object : Together()) {
            if (auto* found = dynamic_cast<T*>(object)) return found;
        }
        return nullptr;
    }
};

}  // namespace engine
