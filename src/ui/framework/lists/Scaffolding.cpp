#include "engine/assets/Resources.h"
#include "engine/assets/Scaffold.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "ui/framework/lists/DynamicScroll.h"

namespace game {

/// Its parts tell enough; a label with the name of its class would only be repeated in each cell.
static const ScaffoldRule cells([](DynamicCell&, std::string_view) {});

/// A list gets a view around it, and one cell with all that its class needs.
static const ScaffoldRule lists([](DynamicScroll& list, std::string_view) {
    SceneObject& object = list.GetSceneObject();
    if (!object.GetParent()) return;
    SceneObject& view = SceneObject::Create(object.GetName() + " view", object.GetParent());
    list.scrollView = &view.Add<ScrollView>();
    ScaffoldRule::Find(ScrollView::StaticClass())->Apply(*list.scrollView, "");
    const Vec2 size = list.scrollView->GetPanel().GetViewSize();

    list.placeholderWidget = &SceneObject::Create("Placeholder", &view).Add<Widget>();
    list.placeholderWidget->SetPivot(Pivot::TopLeft);
    list.placeholderWidget->SetSize(int(size.x), int(size.y));

    object.SetParent(&view, false);
    SceneObject& cell = Clone(*LoadAsset<SceneObject>(list.GetCellClass().name), &object);
    const Bounds bounds = GetWidgetBounds(cell, Search::All);
    constexpr float kGap = 6;
    auto& grid = object.Add<Grid>();
    grid.arrangement = Arrangement::Vertical;
    grid.cellWidth = size.x;
    grid.cellHeight = bounds.Max().y - bounds.Min().y + kGap;
    object.SetLocalPosition({-bounds.Min().x, -bounds.Max().y, 0});
});

}  // namespace game
