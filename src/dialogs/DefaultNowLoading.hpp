#pragma once
#include "core/SequenceManager.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// The least that hides a change of scenes: one black picture that fades.
class DefaultNowLoading final : public QelComponent, public SequenceManager::ILoading
{
public:
    Routine Load(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;
    Routine LoadAdditive(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;
    Routine Unload(Ref<SequenceManager::Controller> controller, Callback<void()> callback) override;
    void Show() override;
    void Hide() override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_image)); }
    void WhenCreated() override { Scene::KeepForever(GetSceneObject()); }
    void WhenStarted() override;
    Routine Fade(bool isIn);

    Handle<Image> _image;
};

} // namespace App
