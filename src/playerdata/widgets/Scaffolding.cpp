#include "engine/assets/Scaffold.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/items/UIImageDataLookup.h"
#include "playerdata/widgets/items/UIItemLvlDataLookup.h"
#include "playerdata/widgets/labels/UILabelDataLookup.h"
#include "playerdata/widgets/states/UIButtonDataLookup.h"
#include "playerdata/widgets/states/UIToggleDataLookup.h"

namespace game {

namespace {

/// Adds a control of the toolkit to the object of the widget that uses it.
template <class Widget, class Control>
struct WithControl {
    void operator()(Widget& widget, std::string_view label) const {
        auto& control = widget.GetSceneObject().template GetOrAdd<Control>();
        ScaffoldRule::Find(Control::StaticClass())->Apply(control, label);
    }
};

const ScaffoldRule rules[] = {
    ScaffoldRule(WithControl<UILabelDataLookup, Label>()),
    ScaffoldRule(WithControl<UINameDataLookup, Label>()),
    ScaffoldRule(WithControl<UIToggleDataLookup, Toggle>()),
    ScaffoldRule(WithControl<UIButtonDataLookup, Button>()),
    ScaffoldRule(WithControl<UIImageDataLookup, Sprite>()),
    ScaffoldRule(WithControl<UIImageOnlyDataLookup, Sprite>()),
    ScaffoldRule(WithControl<UIImageAdvancedDataLookup, Sprite>()),
    ScaffoldRule(WithControl<UIItemLvlDataLookup, Sprite>()),
    // A request needs no widget: it sits on a button, or the screen sends it.
    ScaffoldRule([](UIServerRequest&, std::string_view) {}),
};

}  // namespace

}  // namespace game
