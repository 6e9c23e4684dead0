#pragma once

#include "engine/base/maths/Colour.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>

namespace game {

ENUM(SELECT_STATE, SELECT = 0, UN_SELECT)

/// Base of list cells that change their sprite and tint when they are selected. No list has it yet.
class SelectBtn : public DynamicCellController<Value> {
    DESCRIBE(SelectBtn, DynamicCellController<Value>)
public:
    SELECT_STATE eSelectState = SELECT_STATE::UN_SELECT;
    /// Has the sprite and the button that change.
    Ref<SceneObject> btnObject;
    std::string strSelectSpriteName = "Ty_Frame_Lit";
    std::string strUnSelectSpriteName = "Ty_Heidi";
    Colour selectColor = Colour::white;
    Colour unSelectColor = Colour::white;

    bool IsSelect() const { return eSelectState == SELECT_STATE::SELECT; }
    void SetSelectState(SELECT_STATE state);
    /// Shows the state, if the cell is shown.
    void ForceUpdate();

protected:
    // The input's hook of the same name stays.
    using Component::OnSelect;
    virtual void OnSelect() { Restyle(strSelectSpriteName, selectColor); }
    virtual void OnUnSelect() { Restyle(strUnSelectSpriteName, unSelectColor); }

private:
    void Restyle(const std::string& spriteName, const Colour& colour) const;
};

}  // namespace game
