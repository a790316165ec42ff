#pragma once
#include "drama/portrait/DramaCharaAnimation.hpp"
#include "drama/stage/DramaPart.hpp"

#include <array>

namespace App
{

// The two people of a simple talk. Whoever speaks is lit, unless a command says who is.
class DramaCharaIcon final : public DramaPart
{
public:
    using PositionType = DramaCommandCharaIcon::PositionType;
    using TalkStateType = DramaCommandCharaIcon::TalkStateType;

    DramaPrefabResource Resource{DramaResourceType::CharaIcon};

    void SetDramaChara(const Ref<const DramaCommandCharaIcon>& command); // hidden, unless the same person stands there
    Handle<DramaCharaAnimation> GetPortrait(PositionType position) const; // none where nobody stands
    int64_t GetBodyId(PositionType position) const; // 0 where nobody stands
    void ClearChara(PositionType position);
    void SetCurrentTalkCharId(int64_t charaId);

    Routine ForceHide(bool immediately) override;
    void Clean() override;

private:
    struct CharaInfo
    {
        int64_t CharaId = 0, BodyId = 0;
        Handle<SceneObject> BodyObj;
        Handle<DramaCharaAnimation> AnimComponent;
        TalkStateType TalkState{};
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_position, _talkGrayOutColor)); }
    const CharaInfo* Find(PositionType position) const;
    void ApplyTalkColors(int64_t speakerId) const;

    std::vector<Handle<SceneObject>> _position; // Left, Right
    Colour _talkGrayOutColor;
    std::array<CharaInfo, 2> _infos;
    int64_t _currentTalkCharId = 0;
};

} // namespace App
