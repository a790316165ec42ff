#pragma once
#include "art/models/WeaponAssetData.hpp"
#include "assets/LoadState.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// A weapon on a small stage of its own, which a camera draws into a picture for a screen:
//   _model->Initialize(weaponId);
//   if (_model->Ready()) _image->SetPicture(_model->GetRenderTexture()->Show());
// Each category hangs where it looks best: the stage has a point for it, called by its number in two digits.
class CommonWeaponModel : public QelComponent
{
public:
    virtual void Initialize(int64_t weaponId); // 0 for none
    bool Ready() const { return _stateMachine.IsState(State::Idle); }
    int64_t GetWeaponId() const { return _weaponId; }
    const std::shared_ptr<DrawTarget>& GetRenderTexture() const { return _renderTexture; }
    SceneObject* GetWeaponModel() const { return _modelObj; }
    SceneObject* GetSubWeaponModel() const { return _subModelObj; } // in the other hand

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }

    virtual Routine UpdateWait(); // until the models hang there
    virtual Routine UpdateIdle() { return {}; }

private:
    enum class State
    {
        Init,
        Wait,
        Idle
    };

    Routine UpdateInit();
    void Clear();
    Handle<SceneObject> Place(const Ref<const Template>& source, SceneObject* points) const;

    Handle<Camera> _camera3D;
    Handle<SceneObject> _modelTransform, _subModelTransform; // their children are the points

    std::shared_ptr<DrawTarget> _renderTexture;
    StateMachine<State> _stateMachine{State::Init};
    bool _isInit = false;
    Handle<SceneObject> _modelObj, _subModelObj;
    int64_t _weaponId = 0;
    Ref<LoadState<Template>> _mainLoadState, _subLoadState; // none when there is no such model
};

} // namespace App
