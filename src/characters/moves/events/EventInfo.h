#pragma once

#include "characters/moves/MoveEditor.h"
#include "engine/base/Object.h"

#include <memory>
#include <string>
#include <string_view>

namespace MoveEditor {

struct EventInfo;

ENUM(SendMessageOptions, RequireReceiver, DontRequireReceiver)

/// The message that the components of a character receive for an event of its move.
struct MoveAnimationEvent {
    /// The position in the clip, from 0.001 to 1.
    float time = 0;
    std::string functionName;
    /// For most kinds, the property string of the event's settings.
    std::string stringParameter;
    float floatParameter = 0;
    int32_t intParameter = 0;
    Ref<Object> objectReferenceParameter;
    SendMessageOptions messageOptions = SendMessageOptions::DontRequireReceiver;
    /// The event that has sent this message. It belongs to its move: copy data that must outlive the call.
    const EventInfo* EventRef = nullptr;

    const std::string& data() const { return stringParameter; }

    /// EventRef if it is of this kind, else null.
    template <class Kind>
    const Kind* As() const {
        return dynamic_cast<const Kind*>(EventRef);
    }
};

/// The parameter of a described method that receives move events: `void OnInflictHit(const MoveMessage& event)`.
using MoveMessage = std::shared_ptr<MoveAnimationEvent>;

/// The dispatcher's record of one event.
struct MoveEvent {
    MoveMessage myAnimEvent;
    bool required = false;
    bool playOnce = false;
    bool persistent = false;
    float endFrame = -1;
    int numTimesPlayed = 0;

    void Reset() { numTimesPlayed = 0; }
};

/// Base of the events at the frames of a move. Each kind calls the methods with its function name.
struct EventInfo {
    float _frame = 0;
    /// Fires even when playback jumps past its frame.
    bool _required = false;
    /// Fires once each time the move is started, also in a looping clip.
    bool _playOnce = false;
    bool _persistent = false;

    virtual ~EventInfo() = default;

    MoveEvent ToMoveEvent(float numFrames, float endFrame);
    /// Created by the first call. Later changes of the settings have no effect on it.
    virtual MoveMessage ToAnimationEvent(float numFrames);
    virtual std::string GetFunctionName() const = 0;

protected:
    /// Sets the parameters of the kind.
    virtual void Fill(MoveAnimationEvent& event) = 0;

private:
    /// The message refers to its event, so a copy of the event must not share it.
    struct Cache {
        Cache() = default;
        Cache(const Cache&) {}
        Cache& operator=(const Cache&) {
            event = nullptr;
            return *this;
        }
        MoveMessage event;
    };
    Cache e;
};

}  // namespace MoveEditor

/// For DESCRIBE_MEMBERS of a kind of event, with the kind's own fields.
#define DESCRIBE_EVENT(Kind, ...) DESCRIBE_MEMBERS(Kind, _frame, _required, _playOnce, _persistent, __VA_ARGS__)
