#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"

#include <string>
#include <vector>

namespace game {

/// An entry of a ChoicePanel.
class ChoiceEntry : public Component {
    DESCRIBE(ChoiceEntry, Component)
public:
    Ref<Label> label;
    Ref<SceneObject> SelectSprite;
    QZ::Action<> onClick;

    void OnClick() override { onClick(); }
};

/// A pop-up list in which the player selects a bank or a language.
class ChoicePanel : public MinePanel {
    DESCRIBE(ChoicePanel, MinePanel)
public:
    /// Hidden. Its copies become its siblings.
    Ref<ChoiceEntry> entryTemplate;

    /// Opens the panel with the current name highlighted. A selection closes it and calls back with the name's index.
    void Offer(const std::vector<std::string>& names, const std::string& current, const QZ::Action<size_t>& onPicked);
    void OnCloseClick() { Close(); }

private:
    std::vector<Ref<ChoiceEntry>> entries;
};

}  // namespace game
