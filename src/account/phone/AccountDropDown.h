#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace game {

/// A drop-down list of area codes or recent accounts. Its object is only active while the list is open.
class AccountDropDown : public Component {
    DESCRIBE(AccountDropDown, Component)
public:
    /// A button with a label and a hidden child "SelectSprite".
    Ref<SceneObject> AccountEntryTemplate;

    /// Opens or closes the list. Only the first call creates the entries; later texts are ignored.
    void Toggle(const std::vector<std::string>& texts, const Delegate<void(Label&)>& onSelect);
    void ToggleAreaCodes(const Delegate<void(Label&)>& onSelect);
    /// Returns "66" for the entry "+66 TH".
    static std::string AreaCodeOf(const Label& entry);

    void OnEntryClick();

    /// Also when the panel around it closes.
    void OnDisabled() override;

private:
    Task FlashAndClose(Ref<SceneObject> selectSprite);

    Delegate<void(Label&)> select;
    bool isCreateAccountRecord = false;
    bool hasEntries = false;
};

}  // namespace game
