#pragma once

namespace engine {
class CenterOnChild;
class SceneObject;
}  // namespace engine

namespace game::Carousel {

bool IsDragging(const engine::CenterOnChild& centring);
/// The selected child. While the player drags the carousel, the child that is passing the middle.
engine::SceneObject* GetMiddle(const engine::CenterOnChild& centring);

}  // namespace game::Carousel
