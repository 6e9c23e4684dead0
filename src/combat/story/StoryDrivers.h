#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"

#include <string>

// The drivers that start story conversations and wait for their end. The three with an Instance are components of the
// game flow's object; without that, Instance logs an error and returns null.

namespace game {

/// Plays a conversation of the main story.
class MainPlot : public Component {
    DESCRIBE(MainPlot, Component)
public:
    static MainPlot* Instance();

    /// Calls back at its end, or at once if another conversation is running.
    void Enter(const Delegate<void()>& callback, const std::string& StoryData);
    bool StoryIsShowing() const { return isShowing; }

    void OnCreated() override;
    void OnFrame() override;

private:
    bool isShowing = false;
    Delegate<void()> CombatCallback;
};

/// Plays the conversations before and after the first battle.
class StartFirstStory : public Component {
    DESCRIBE(StartFirstStory, Component)
public:
    static StartFirstStory* Instance();
    static bool FirstStoryEnterIsShowing();
    static bool FirstStoryExitIsShowing();

    /// Both call back at the end, or at once if another conversation is running.
    void Enter(const Delegate<void()>& callback) { Play(Story::Opening, callback); }
    void Exit(const Delegate<void()>& callback) { Play(Story::Closing, callback); }

    void OnCreated() override;
    void OnFrame() override;

private:
    enum class Story { None, Opening, Closing };
    void Play(Story story, const Delegate<void()>& callback);

    Story showing = Story::None;
    Delegate<void()> CombatCallback;
};

/// Starts the conversation that its template names, with its own object as both speakers.
class PlayStoryComponent : public Component {
    DESCRIBE(PlayStoryComponent, Component)
public:
    std::string _ConversationName;
    int32_t _EntryId = -1;
    std::string StoryDataBaseName;
    /// The placements that the story changes; their class lies in a higher folder.
    Ref<Object> StoryStateDataBase;

    void StartConversation();
    void SaveState() {}
    void RecoverState() {}
};

/// Would play a video; calls back at once, since the game has none. Nothing uses it yet.
class PlayVideoUtil : public Component {
    DESCRIBE(PlayVideoUtil, Component)
public:
    static PlayVideoUtil* Instance();

    Task PlayVideo(Delegate<void()> callback);

    void OnCreated() override;
};

}  // namespace game
