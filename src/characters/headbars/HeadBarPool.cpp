/*
 * Lends bars of one kind and takes them back for reuse. OnCreated registers the pool by kind in a
 * shared map and fills it with inactive clones of the template. GetHUD activates one and gives it
 * a callback that returns it through PutHUDInPool.
 */
#include "characters/headbars/HeadBarPool.h"

#include "core/runtime/Debug.h"
#include "core/util/ObjectTrees.h"
#include "engine/base/Describe.h"

#include <map>

namespace game {

DESCRIBE_MEMBERS(HeadBarPool, HUDTemplate, m_Container)

static Global<std::map<eHeadBarHud, Ref<HeadBarPool>>> pools;

HeadBarPool* HeadBarPool::Find(eHeadBarHud kind) {
    // A kind without an entry gets an empty one here, which reads as null.
    return (*pools)[kind].Get();
}

void HeadBarPool::OnCreated() {
    if (!HUDTemplate || !HUDTemplate->Get<HeadBarHud>())
        return LogError(GetName() + " has no template and lends no bars");
    (*pools)[settings.kind] = this;
    for (int i = 0; i < settings.MAX_NUM_TASK; ++i) PutHUDInPool(CreateHUD());
}

HeadBarHud* HeadBarPool::GetHUD() {
    if (hudsPool.empty()) {
        constexpr auto message =
            "HUD pool length too small. GetHUDFromPool() called but pool is empty. New HUD instance created";
        if (settings.warnsWhenEmpty) QZ::Debug::LogWarning(message);
        else QZ::Debug::Log(message);
        // Passing the new bar through the pool lets the lines below treat it like any other; it is
        // taken out again at once.
        PutHUDInPool(CreateHUD());
    }
    HeadBarHud& hud = *hudsPool.back();
    hudsPool.pop_back();
    hud.GetSceneObject().SetActive(true);
    hud.recycleCallback = {this, [this, &hud] { PutHUDInPool(hud); }};
    return &hud;
}

HeadBarHud& HeadBarPool::CreateHUD() const {
    SceneObject& container = m_Container ? *m_Container : GetSceneObject();
    SceneObject& bar = Clone(*HUDTemplate, &container);
    QZ::Util::SetLayerRecursive(&bar, container.GetLayer());
    bar.SetLocalScale(settings.scale);
    return *bar.Get<HeadBarHud>();
}

void HeadBarPool::PutHUDInPool(HeadBarHud& hud) {
    hud.GetSceneObject().SetActive(false);
    hudsPool.emplace_back(&hud);
    hud.recycleCallback = nullptr;
}

}  // namespace game
