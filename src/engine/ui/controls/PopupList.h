#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

#include <string>
#include <vector>

namespace engine {

/// A drop-down list: a click opens the texts, and a click on one of them makes it the value.
class PopupList : public Component {
    DESCRIBE(PopupList, Component)
public:
    std::vector<std::string> items;
    /// Labels that show the value look it up in the game's texts.
    bool isLocalised = false;
    /// Called whenever the value changes.
    Handlers onChange;

    const std::string& GetValue() const { return value; }
    void SetValue(std::string newValue);

    bool IsOpen() const { return bool(list); }
    void Open();
    void Close();

    /// The list whose handlers are running.
    static PopupList* Current();

    void OnClick() override;
    void OnSelect(bool isSelected) override;
    void OnDisabled() override { Close(); }

private:
    std::string value;
    Ref<SceneObject> list;
};

}  // namespace engine
