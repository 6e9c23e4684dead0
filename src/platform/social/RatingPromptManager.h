#pragma once

#include "engine/scene/Component.h"
#include "service/Manager.h"

#include <cstdint>
#include <memory>
#include <string>

namespace QZ::Lumox {

/// Hears what the player does with the phone's question for a rating.
class RatingPromptListener {
public:
    virtual ~RatingPromptListener() = default;
    virtual void OnDisplay() = 0;
    virtual void OnRated() = 0;
    virtual void OnDeclined() = 0;
    virtual void OnRemind() = 0;
};

struct RatingPromptConfig {
    std::string AppId;
    double DaysUntilPrompt = 1;
    int32_t UsesUntilPrompt = 10;
    int32_t SignificantEventsUntilPrompt = 3;
    /// Seconds.
    double TimeBeforeReminding = 86400;
    bool CanPromptOnLaunched = false;
    bool CanPromptOnUse = false;
    bool CanPromptOnEvent = false;
    std::string Title;
    std::string Message;
    std::string RateButton;
    std::string CancelButton;
    std::string RemindButton;
    std::shared_ptr<RatingPromptListener> Listener;
};

/// Would ask the player to rate the game. This client never asks.
class RatingPromptManager : public Manager {
    MANAGER(RatingPromptManager, Manager)
public:
    void LoadStrings() {}
    void UserDidSignificantEvent() {}
};

}  // namespace QZ::Lumox

/// Takes the messages of a phone's plug-in, which finds it in the scene by name.
class LumoxRatingPromptManager : public engine::Component {
    DESCRIBE(LumoxRatingPromptManager, engine::Component)
public:
    std::shared_ptr<QZ::Lumox::RatingPromptListener> Listener;

    void OnCreated() override;
    void OnDisplay(const std::string&);
    void OnDeclined(const std::string&);
    void OnRated(const std::string&);
    void OnRemind(const std::string&);
};
