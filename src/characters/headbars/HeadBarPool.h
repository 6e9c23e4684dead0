#pragma once

#include "characters/headbars/HeadBarHud.h"

namespace game {

/// Base of the components in the UI that lend the bars of one kind. Their container stands at the screen's centre.
class HeadBarPool : public Component {
    DESCRIBE(HeadBarPool, Component)
public:
    /// Its root carries a HeadBarHud.
    Ref<SceneObject> HUDTemplate;
    /// The parent of the bars; without one, this object.
    Ref<SceneObject> m_Container;

    /// Null while the kind has none.
    static HeadBarPool* Find(eHeadBarHud kind);
    /// A shown bar, which its Recycle gives back. An empty pool grows.
    HeadBarHud* GetHUD();

    void OnCreated() override;

protected:
    struct Settings {
        eHeadBarHud kind;
        /// How many bars are made in advance.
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
