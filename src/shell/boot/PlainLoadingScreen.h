#pragma once

#include "core/Names.h"
#include "engine/ui/widgets/Label.h"

namespace game {

/// A page that hides all screens while the client has nothing to show.
class PlainLoadingScreen : public Component {
    DESCRIBE(PlainLoadingScreen, Component)
public:
    static void Show();
    static void Hide();

    Ref<Label> text;

    void OnCreated() override;
};

}  // namespace game
