#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class TextWidget;
}

namespace game {

class FloatingUIManager;

/// Base of what a FloatingUIManager plays. An item gives itself back with Recyle when it has ended.
class FloatingUIItem : public Component {
    DESCRIBE(FloatingUIItem, Component)
public:
    Ref<FloatingUIManager> m_Manager;

    virtual void Play(const Value& /*data*/) {}
};

/// A text that is moved and faded by the tweens on its object. Its template binds their ends to the two handlers.
class FloatingUITextItem : public FloatingUIItem {
    DESCRIBE(FloatingUITextItem, FloatingUIItem)
public:
    Ref<TextWidget> m_ContextLabel;
    /// Optional; shows the same text.
    Ref<TextWidget> m_ShadowLable;

    /// Data that is no text leaves the labels as they are.
    void Play(const Value& data) override;
    void OnTweenPositionFinish();
    void OnTweenAlphaFinish();
};

/// Plays any number of floating items at once, such as damage numbers, from a pool. Its object is hidden while none
/// plays.
class FloatingUIManager : public Component {
    DESCRIBE(FloatingUIManager, Component)
public:
    Ref<FloatingUIItem> m_Template;
    /// The parent of the items.
    Ref<SceneObject> m_Container;
    /// For the panel on this object, if there is one.
    int m_PanelSortingOrder = 30000;

    void ShowFloatingUI(const Value& data);
    void Recyle(FloatingUIItem& obj);

    void OnCreated() override;

private:
    FloatingUIItem* TakeItem();

    /// The idle items.
    std::vector<Ref<FloatingUIItem>> m_Queue;
    int m_CurrentFloatingNum = 0;
};

}  // namespace game
