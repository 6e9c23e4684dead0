#pragma once

#include "engine/stage/contacts/Collider.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

/// A test with a screen, whose pixels are design units, and a simulated user.
class UITest : public SceneTest {
protected:
    UITest() { root.Add<UIRoot>(); }

    /// A widget that the finger can touch.
    template <std::derived_from<Widget> T = Widget>
    T& AddWidget(std::string name, const Vec2& place = Vec2(0), const Vec2& size = Vec2(100)) {
        auto& object = SceneObject::Create(std::move(name), &root);
        object.SetLocalPosition(Vec3(place, 0));
        object.Add<BoxCollider>();
        auto& widget = object.Add<T>();
        widget.autoResizeBoxCollider = true;
        widget.SetSize(int(size.x), int(size.y));
        widget.ResizeCollider();
        return widget;
    }

    SceneObject& root = SceneObject::Create("root");
    TestUser user;
};

}  // namespace engine
