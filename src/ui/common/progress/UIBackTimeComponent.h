#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class TextWidget;
}

namespace game {

/// Counts down to a time of the server's clock, as "26:03:04". Hiding the object ends the countdown.
class UIBackTimeComponent : public Component {
    DESCRIBE(UIBackTimeComponent, Component)
public:
    Ref<TextWidget> m_TimeLabel;
    /// Run once when the time has come.
    Handlers m_Handlers;
    std::string m_TestDateInput;

    /// In seconds since 1970. Replaces the countdown that runs.
    void SetEndTime(int64_t endTime);
    /// Takes the end from m_TestDateInput, without starting a countdown.
    void OnTest();

private:
    Task CountDown();

    int64_t m_EndTime = 0;
    TaskHandle countdown;
};

}  // namespace game
