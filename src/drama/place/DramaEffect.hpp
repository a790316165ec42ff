#pragma once
#include "drama/place/IDramaEffectPlayer.hpp"
#include "drama/stage/DramaPart.hpp"
#include "engine/camera/Camera.hpp"

namespace App
{

// Sparks, steam and whatever else flies about in front of the stage. Each start makes a new one.
class DramaEffect final : public DramaPart
{
public:
    DramaPrefabResource Resource{DramaResourceType::Effect};

    Routine SetEffect(int64_t effectId, bool forceSkip);
    Routine StopEffect(bool forceSkip); // all of them

    Routine ForceHide(bool immediately) override { return StopEffect(immediately); }
    void Clean() override;

private:
    struct EffectInfo
    {
        explicit EffectInfo(SceneObject* effect) : EffectObj(effect), Player(effect->Get<IDramaEffectPlayer>()) {}

        Handle<SceneObject> EffectObj;
        Handle<IDramaEffectPlayer> Player;

        void Dispose() const;
        bool DisposeIfEnd() const; // false while it runs
    };

    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_particleEffectTop, _orderInLayer));
        fields.BindOptional(NAMED(_uiCamera));
    }
    void WhenDestroyed() override { Clean(); }

    static Routine Play(EffectInfo effect, int orderInLayer, bool forceSkip);
    static Routine Stop(EffectInfo effect, bool forceSkip);

    Handle<SceneObject> _particleEffectTop;
    int _orderInLayer = 0;
    Handle<Camera> _uiCamera; // fills its view with those that ask for it
    std::vector<EffectInfo> _effectInfos; // the newest last
};

} // namespace App
