/*
 * Holds the settings and timing of events that a move uses to alter the picture for a while. The
 * lighting event keeps its settings in a separate property record, whereas the post effects hold
 * theirs as fields beside their playback time. Both kinds handle their keys in an Archive method
 * that serves reading and writing alike. For a post effect, Update moves the time on, and OnUpdate
 * is where a derived effect applies its weight.
 */
#pragma once

#include "characters/moves/events/EventInfo.h"
#include "characters/moves/events/PropertyString.h"

/// The events that change the whole picture: its lighting and its post effects.
namespace MoveEditor {

// Passes itself to its base as the template argument, so that Serialize and Deserialize reach this
// type's Archive without a virtual call.
struct EnvironmentLightingProperties : EventProperties<EnvironmentLightingProperties> {
    DESCRIBE_RECORD(EnvironmentLightingProperties)

    Gradient _multiplyGradient;
    float _multiplyDuration = 0.4f;
    Gradient _addGradient;
    float _addDuration = 0.4f;
    float _speed = 1;

    // In reading, Entry assigns a field even if its key is absent, so the default passed to Entry
    // counts then, not the initial value above.
    void Archive(PropertyArchive& archive);
};

struct EnvironmentLightingEventInfo : EventInfo {
    DESCRIBE_RECORD(EnvironmentLightingEventInfo)
    EnvironmentLightingProperties _properties;

    EnvironmentLightingEventInfo() = default;
    explicit EnvironmentLightingEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnModifyEnvironmentLighting"; }
    void SetSpeed(float speed) { _properties._speed = speed; }

protected:
    void Fill(MoveAnimationEvent& event) override;
};

/// Base of the post effects, whose weight follows a curve over the seconds since their start.
struct PostFxEventInfo : EventInfo {
    Curve _animationCurve{{0, 0}, {1, 0}};
    float _speed = 1;
    // Playback state kept among the settings, so one object can follow only one run of its effect
    // at a time.
    float _elapsed = 0;

    std::string GetFunctionName() const override { return "OnPostFxEvent"; }
    std::string Serialize();
    void Deserialize(const ParsedProperties& parsedProperties);

    /// Advances the effect; true when it has finished.
    bool Update(float deltaTime);
    void Sim(float elapsedTime);
    /// Applies a weight from 0 to 1.
    virtual void OnUpdate(float /*t*/) {}
    float Duration() const;

protected:
    // Not const even for writing, since the same code fills the fields in reading. An override
    // replaces this version, so the base's keys are handled only if the override calls it.
    virtual void Archive(PropertyArchive& archive);
    void Fill(MoveAnimationEvent& event) override;
};

struct PostBloomEventInfo : PostFxEventInfo {
    DESCRIBE_RECORD(PostBloomEventInfo)
    Colour _color = Colour::white;
    float _mix = 0;
    float _intensity = 1;
    float _ramp = 2;
    float _blur = 2;

    PostBloomEventInfo() = default;
    // Each effect needs its own constructor from text: while a base constructor runs, a virtual
    // Archive is still the base's and would miss the effect's keys.
    explicit PostBloomEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPostFxBloomEvent"; }
    void OnUpdate(float t) override;

protected:
    void Archive(PropertyArchive& archive) override;
};

struct PostVignetteEventInfo : PostFxEventInfo {
    DESCRIBE_RECORD(PostVignetteEventInfo)
    float _intensity = 0.3f;
    float _mix = 0;

    PostVignetteEventInfo() = default;
    explicit PostVignetteEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPostFxVignetteEvent"; }
    void OnUpdate(float t) override;

protected:
    void Archive(PropertyArchive& archive) override;
};

struct PostWarpEventInfo : PostFxEventInfo {
    DESCRIBE_RECORD(PostWarpEventInfo)
    Vec2 _intensity{0.05f};
    float _mix = 0;

    PostWarpEventInfo() = default;
    explicit PostWarpEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnPostFxWarpEvent"; }
    void OnUpdate(float t) override;

protected:
    void Archive(PropertyArchive& archive) override;
};

// Inherits the curve and timing but leaves OnUpdate empty, so the weight itself changes nothing
// here.
struct SwitchRenderSettingsEventInfo : PostFxEventInfo {
    DESCRIBE_RECORD(SwitchRenderSettingsEventInfo)
    /// Empty for the default render settings.
    std::string _name;

    SwitchRenderSettingsEventInfo() = default;
    explicit SwitchRenderSettingsEventInfo(std::string_view propertyString);
    std::string GetFunctionName() const override { return "OnSwitchRenderSettings"; }

protected:
    void Archive(PropertyArchive& archive) override;
};

}  // namespace MoveEditor
