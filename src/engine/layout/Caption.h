#pragma once

#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {

/// Shows the text of an id from a layout on the label beside it, in the player's language, until code writes another
/// text.
class Caption : public Component {
    DESCRIBE(Caption, Component)
public:
    /// Sets the function that translates ids. Returns true, so that a constant can call it before main().
    static bool SetTranslator(std::string (*translate)(const std::string& id));

    const std::string& GetId() const { return id; }
    void Show(std::string textId);
    /// Called when the player changes the language.
    void OnLocalize();

    void OnEnabled() override { OnLocalize(); }

private:
    std::string id;
    std::string shown;
};

}  // namespace engine
