#pragma once

#include "engine/assets/Resources.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"
#include "engine/testing/TestUser.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/PlaceStack.h"
#include "ui/framework/stack/UIController.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

/// A test with the client's own user interface and a simulated user.
class ScreenTest : public engine::SceneTest {
protected:
    static UIHierarchyHelper& LoadUI() {
        AddAssetFolder(GetFolders().packaged);
        return *Clone(*LoadAsset<SceneObject>("UI/MainHudUI")).Get<UIHierarchyHelper>();
    }

    /// Opens a view as the game does, and waits for it: Open<MailBoxView>("MailBoxView", mailId).
    template <std::derived_from<UIController> T>
    static T& Open(const std::string& viewname, const Value& param = {}) {
        auto& menus = *GlobalMenuManager::Instance();
        menus.Open(viewname, param);
        RunFramesUntil([&] { return menus.GetMenu(viewname) && menus.GetMenu(viewname)->IsOpen(); });
        T* view = menus.GetMenu<T>(viewname);
        return view ? *view : throw std::runtime_error("the view " + viewname + " doesn't open");
    }

    UIHierarchyHelper& ui = LoadUI();
    UIStack& stack = PlaceStack(ui);
    TestUser user;
};

}  // namespace game
