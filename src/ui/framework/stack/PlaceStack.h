#pragma once

namespace game {

class UIHierarchyHelper;
class UIStack;

/// Puts the screen stack and what belongs to it into the user interface. The game does so at its start.
UIStack& PlaceStack(UIHierarchyHelper& ui);

}  // namespace game
