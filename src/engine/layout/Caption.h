#pragma once

#include "engine/scene/SceneObject.h"

#include <string>

namespace engine {

/// Keeps a text id of a layout in the player's language, on the label beside it, until code writes something else.
class Caption : public Component {
    DESCRIBE(Caption, Component)
public:
    /// Says how ids become texts. Gives true, for a constant that calls it before main().
    static bool SetTranslator(std::string (*translate)(const std::string& id));

    const std::string& GetId() const { return id; }
    void Show(std::string textId);
    /// For a change of the language while it is shown.
    void OnLocalize();

    void OnEnabled() override { OnLocalize(); }

private:
    std::string id;
    std::string shown;
};

}  // namespace engine
