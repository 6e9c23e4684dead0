#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"
#include "engine/ui/motion/Motion.h"
#include "shell/events/GameEvent.h"

#include <deque>
#include <string>

namespace engine {
class Panel;
class TextWidget;
}  // namespace engine

namespace game {

/// A message of the world channel or a notice of a theft has arrived.
struct WorldChatEvent : GameEvent {};

/// The bar in which one line at a time rolls from right to left. It is hidden while no line waits.
class UIBroadCastMessageController : public Component {
    DESCRIBE(UIBroadCastMessageController, Component)
public:
    Ref<Panel> m_Panel;
    int m_PanelSortingOrder = 30000;
    /// As wide as its text, with its pivot at the left.
    Ref<TextWidget> m_ContextLabel;
    /// Where a line starts, and the width of the window that it crosses.
    int StartX = 250;
    int Length = 850;
    /// Design units a second.
    float RollingSpeed = 200;
    int QueueSize = 50;

    /// Null when there is no bar.
    static UIBroadCastMessageController* Instance();

    /// The lines that wait, without the one that rolls.
    int MessageCount() const { return int(m_MessageQueue.size()); }
    /// The line is dropped if the queue is full.
    void PutOneMessage(const std::string& message);
    /// Starts the next line unless one is rolling.
    void PlayOneMessage();
    /// Also stops the line that rolls.
    void ClearAllMessage();

    void OnCreated() override;
    void OnFrame() override { PlayOneMessage(); }
    void OnDisabled() override { rolling.Stop(); }

private:
    std::deque<std::string> m_MessageQueue;
    MotionHandle rolling;
};

}  // namespace game
