#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

// A foe's face, or one that doesn't tell whose it is: ui/EnemyIcon.json
class EnemyIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t enemyId); // one that the design data don't know has no face
    void SetSecret();
    void SetIconDisplay(bool onOff);

    int64_t GetEnemyId() const { return _enemyId; } // 0 for an unknown one
    bool IsInitialized() const { return _isInit; }
    bool IsLoadFinished() const { return _isLoadFinished; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon)); }
    void Load(int64_t enemyId) override;
    void WhenLoaded() override;
    void ShowFace(EnemySpriteType type);

    Handle<Image> _icon;
    int64_t _enemyId = 0;
    bool _isLoadFinished = false;
};

} // namespace App
