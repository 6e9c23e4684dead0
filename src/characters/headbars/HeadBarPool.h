#pragma once

#include "characters/headbars/HeadBarHud.h"

namespace game {

/// Base of the UI components that each pool the bars of one kind. Their container is at the screen's centre.
class HeadBarPool : public Component {
    DESCRIBE(HeadBarPool, Component)
public:
    /// Its root must have a HeadBarHud.
    Ref<SceneObject> HUDTemplate;
    /// The parent of the bars; if null, this object.
    Ref<SceneObject> m_Container;

    /// Null if there is no pool for the kind.
    static HeadBarPool* Find(eHeadBarHud kind);
    /// Returns a visible bar, whose Recycle returns it to the pool. An empty pool grows.
    HeadBarHud* GetHUD();

    void OnCreated() override;

protected:
    struct Settings {
        eHeadBarHud kind;
        /// The number of bars that are created in advance.
        int MAX_NUM_TASK;
        Vec3 scale{1};
        bool warnsWhenEmpty = true;
    };
    explicit HeadBarPool(const Settings& settings) : settings(settings) {}

private:
    HeadBarHud& CreateHUD() const;
    void PutHUDInPool(HeadBarHud& hud);

    const Settings settings;
    std::vector<Ref<HeadBarHud>> hudsPool;
};

}  // namespace game
