/*
 * Turns the object to the camera's position each frame, with the camera's up vector, and looks for
 * a main camera while it has none.
 */
#include "characters/props/SelectionDropRotateUpdate.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"

namespace game {

DESCRIBE_MEMBERS(SelectionDropRotateUpdate, m_cameraObj)

void SelectionDropRotateUpdate::OnFrame() {
    if (!m_cameraObj && Camera::GetMain()) m_cameraObj = &Camera::GetMain()->GetSceneObject();
    if (m_cameraObj) GetSceneObject().LookAt(m_cameraObj->GetPosition(), m_cameraObj->GetUp());
}

}  // namespace game
