#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"

namespace bridge {

/// One of the roles that can be chosen, and the states of its animator and the camera's. Only the first two are played.
class OriginSceneActionVO : public core::UIDataObject {
    ENGINE_TYPE(OriginSceneActionVO);

public:
    int key = 0;  ///< by which scripts choose it
    engine::Handle<engine::Animator> animator;
    std::string RoleAttackAnim, cameraAttackAnim;
    std::string cameraRestAnim, cameraStandAnim, RoleRestAnim, RoleStandAnim;
};

/// Shows the roles in the scene behind the login. It stands in that scene, tells the OriginSceneManager when it wakes,
/// and ends with the scene. Its author sets the first group of fields.
class ActionController : public engine::Component {
    ENGINE_TYPE(ActionController);

public:
    using Node = engine::Node;
    enum RootType { eNone = -1, eCreateRole = 1, eChooseRole = 2 };

    std::vector<std::shared_ptr<OriginSceneActionVO>> actionVOList;
    engine::Handle<engine::Animator> _cameraCratePlayer;  ///< moves the camera that shows new roles
    engine::Handle<Node> createPlayerGo, chosePlayerGo;   ///< what is seen of each view
    engine::Handle<Node> SceneObj;                        ///< the scenery
    engine::Handle<engine::MeshRenderer> SubPackageBg;    ///< a picture in its place
    engine::Handle<engine::Light> LightGo;
    engine::Handle<engine::Camera> selectRoleCamera;

    engine::Handle<engine::Camera> createRoleCamera;  ///< of weak devices only
    int CurrentAnimatorKey = -1;
    int currRootType = eNone;
    std::string subpackagename;  ///< the picture's address; empty for the scenery
    engine::Handle<engine::Texture> subbg;

    void Awake() override;
    void OnDestroy() override { Destory(); }

    void ChangeRoot(int type);
    /// The role comes in the next frame. One without an entry is told to the scripts, as an event without a name.
    void Select(int key);
    /// These do nothing while no role is chosen.
    void PlayRoleAnima(const std::string& state);
    void SetIntState(int value, const std::string& parameter);
    void PlayCameraState(const std::string& state);
    /// Shows a picture from the web behind the roles, in place of the scenery; an empty address brings that back.
    void InitSubPackage(const std::string& url);
    void ResetAnimators();
    /// Lets go of all that it shows.
    void Destory();

private:
    OriginSceneActionVO* Current() const;
    engine::Vector3 LightDirection() const;
    engine::Routine ShowSelected();
    void OnPicture(const std::string& url, engine::Texture2D* picture);
    void DropPicture();

    std::map<int, std::shared_ptr<OriginSceneActionVO>> animatorDic_;
    int deviceLevel_ = 2, selection_ = 0;
};

}  // namespace bridge
