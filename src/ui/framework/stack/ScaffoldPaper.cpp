/*
 * Lays a coloured rectangle behind a screen's widgets. AddScaffoldPaper creates it without a size,
 * and OnStarted measures the parent once and fits the paper and its collider to it.
 */
#include "ui/framework/stack/ScaffoldPaper.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace game {
namespace {

class ScaffoldPaper : public TextureWidget {
    DESCRIBE(ScaffoldPaper, TextureWidget)
public:
    void OnStarted() override {
        constexpr float kMargin = 20;
        SceneObject& object = GetSceneObject();
        const Bounds dialog = GetWidgetBounds(*object.GetParent(), Search::All);
        // The margin counts on both sides: a dialog of 400 by 300 gets a paper of 440 by 340.
        const Vec2 size = Vec2(dialog.Size()) + 2 * kMargin;
        object.SetLocalPosition(dialog.centre);
        SetSize(int(size.x), int(size.y));
        FitCollider(object);
    }
};
DESCRIBE_MEMBERS(ScaffoldPaper)

}  // namespace

void AddScaffoldPaper(SceneObject& screen) {
    constexpr Colour kPaper{0.16f, 0.19f, 0.27f, 1};
    auto& paper = SceneObject::Create("Paper", &screen).Add<ScaffoldPaper>();
    paper.SetTexture(LoadAsset<Texture>("UI/White"));
    paper.SetColour(kPaper);
    paper.SetSize(0, 0);
    // Behind the widgets of depth 0 and above.
    paper.SetDepth(-1);
}

}  // namespace game
