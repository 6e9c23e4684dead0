#pragma once

#include "engine/assets/Assets.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/User.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/PlaceStack.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// A test with the user interface that the client is delivered with, and a person at it.
class ScreenTest : public engine::SceneTest {
protected:
    static UIHierarchyHelper& LoadUI() {
        AddAssetFolder(GetFolders().packaged);
        return *Clone(*LoadAsset<SceneObject>("UI/MainHudUI")).Get<UIHierarchyHelper>();
    }

    UIHierarchyHelper& ui = LoadUI();
    UIStack& stack = PlaceStack(ui);
    User user;
};

}  // namespace game
