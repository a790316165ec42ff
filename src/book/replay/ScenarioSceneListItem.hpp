#pragma once
#include "book/replay/ScenarioPortrait.hpp"
#include "book/replay/ScenarioRows.hpp"

namespace App
{

// A story that can be read again, or what is in the way: that it wasn't read yet, or that somebody is missing.
class ScenarioSceneListItem : public ScenarioRow
{
public:
    enum class CautionType
    {
        None,
        LockedScenario,
        LockedChara, // whom it is about
        LockedKeyChara // the other one
    };
    using OnTap = Callback<void(Ref<const MstDramaSceneRecord>, CautionType)>;

    struct Setting
    {
        Ref<const MstDramaSceneRecord> DramaSceneRecord;
        OnTap Callback;
        int64_t ParentStyleId = 0; // whose stories these are; 0 for none
        bool IsForceOpen = false; // read or not
        bool IsUnreadEventStory = false; // the next one of an event that is over
        bool IsRecollection = false;
    };

    virtual void Initialize(const Setting& setting);

protected:
    void Bind(SceneFields& fields) override;

    CautionType _caution = CautionType::None;

private:
    void SetAnotherLockIcon(const MstDramaSceneRecord& scene);

    Handle<Label> _titleText;
    Handle<SceneObject> _voiceIcon, _unReadIcon;
    Handle<Image> _anotherIcon;
    Handle<SceneObject> _lockAnother; // of the town's other answer, which isn't open
    Colour _lockColor{0.698f, 0.698f, 0.698f, 1};
};

// With the one whom it is about, or the coat.
class ScenarioSceneListItemSingle final : public ScenarioSceneListItem
{
public:
    void Initialize(const Setting& setting) override;

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _chapterText;
    Handle<SceneObject> _title; // stands higher where no chapter is named below it
    Handle<ScenarioPortrait> _portrait;
    float _titleCenterPos = 0, _titleTwoLinePos = -20;
};

// About two people.
class ScenarioSceneListItemPair final : public ScenarioSceneListItem
{
public:
    void Initialize(const Setting& setting) override;

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _chapterText;
    Handle<ScenarioPortrait> _portrait, _keyCharaPortrait;
};

} // namespace App
