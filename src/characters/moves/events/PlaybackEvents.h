#pragma once

#include "characters/moves/events/EventInfo.h"
#include "characters/moves/events/PropertyString.h"

/// The events that announce a move, set its speed, and call any method by name.
namespace MoveEditor {

/// Set when the move is compiled.
struct MoveEventProperties : EventProperties<MoveEventProperties> {
    DESCRIBE_RECORD(MoveEventProperties)
    std::string _name;
    int32_t _numHitEvents = 0;
    int32_t _numProjectileEvents = 0;

    void Archive(PropertyArchive& archive);
};

struct MoveEventInfo : EventInfo {
    DESCRIBE_RECORD(MoveEventInfo)
    MoveEventProperties _moveProperties;

    MoveEventInfo() = default;
    explicit MoveEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnMoveEvent"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct GenericEventInfo : EventInfo {
    DESCRIBE_RECORD(GenericEventInfo)
    std::string _functionName;
    float _floatParameter = 0;
    int32_t _intParameter = 0;
    std::string _stringParameter;
    Ref<Object> _objectParameter;
    SendMessageOptions _messageOptions = SendMessageOptions::DontRequireReceiver;

    std::string GetFunctionName() const override { return _functionName; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

struct AnimationSpeedEventProperties : EventProperties<AnimationSpeedEventProperties> {
    DESCRIBE_RECORD(AnimationSpeedEventProperties)
    /// The maximum random deviation of the speed.
    float _plusMinus = 0;

    void Archive(PropertyArchive& archive);
};

/// Sets the animator's speed to its float parameter. It is always required and plays once.
struct AnimationSpeedEventInfo : GenericEventInfo {
    DESCRIBE_RECORD(AnimationSpeedEventInfo)
    bool _slideToOpponent = false;
    AnimationSpeedEventProperties asep;

    AnimationSpeedEventInfo();
    explicit AnimationSpeedEventInfo(std::string_view propertyString);
    MoveMessage ToAnimationEvent(float numFrames) override;
    std::string GetFunctionName() const override { return "OnSetAnimationSpeed"; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

}  // namespace MoveEditor
