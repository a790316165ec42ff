#include "engine/camera/Camera.hpp"

#include "engine/draw/RenderSetting.hpp"
#include "engine/draw/Window.hpp"
#include "engine/post/PostPasses.hpp"
#include "engine/space/ParticleSystem.hpp"
#include "engine/ui/Canvas.hpp"

#include <algorithm>
#include <GLES3/gl3.h>
#include <set>

namespace Engine
{

HOVRA_COMPONENT(Camera)

namespace
{

std::unique_ptr<Painter> BetweenFrames; // making one takes longer than most pictures

bool IsOn(uint32_t layers, const ParticleSystem& particles) { return layers >> particles.GetSceneObject()->Layer & 1; }
bool IsSeeThrough(const ParticleSystem& particles) { return particles.StartColour.A < 1; }
bool IsInFront(const ParticleSystem& particles) // of the canvases in space, which would be painted over them
{
    return IsSeeThrough(particles) && particles.SortingOrder > 0;
}

SpacePainter::Eye EyeOf(const Camera& camera, const Matrix& toScreen, Vector2 pixels, bool hasSeams)
{
    const Transform* at = camera.GetTransform();
    const bool isFlat = camera.FlatHeight > 0;
    const float step = 2 * (isFlat ? 1 : camera.Far * camera.Near) / (camera.Far - camera.Near);
    return {toScreen, at->Position() - at->ForwardDirection() * (isFlat ? 1000.0f : 0.0f), pixels, step, hasSeams};
}

} // namespace

void Camera::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(FieldOfView, Near, Far, FlatHeight, Layers, Order, IsOverlay, Stack, Background, Backdrop,
        HasPostProcessing, AllowsMultiSampling));
}

Vector2 Camera::PixelSize() const { return Target ? Target->Size() : Window::Size(); }

Matrix Camera::View() const
{
    const Transform* at = GetTransform();
    return Matrix::Place(at->Position(), at->Rotation(), One).Inverse();
}

Matrix Camera::Lens(Vector2 pixels) const
{
    const float aspect = pixels.X / pixels.Y, high = FlatHeight / 2;
    return FlatHeight > 0 ? Matrix::Orthographic(-high * aspect, high * aspect, -high, high, Near, Far)
                          : Matrix::Perspective(FieldOfView, aspect, Near, Far);
}

Vector3 Camera::ToScreen(Vector3 world) const
{
    const Vector2 size = PixelSize();
    const Vector3 seen = View().Point(world);
    const Vector3 share = Lens(size).Point({seen.X, seen.Y, std::abs(seen.Z)});
    return {(share.X + 1) / 2 * size.X, (share.Y + 1) / 2 * size.Y, seen.Z};
}

Vector3 Camera::WayThrough(Vector2 pixel) const
{
    return (ToWorld(Vector3(pixel) + Forward) - ToWorld(pixel)).Normalized();
}

Vector3 Camera::ToWorld(Vector3 screen) const
{
    const Vector2 size = PixelSize();
    const Vector2 share{screen.X / size.X * 2 - 1, screen.Y / size.Y * 2 - 1};
    const float high = FlatHeight > 0 ? FlatHeight / 2 : std::tan(FieldOfView * DegreesToRadians / 2) * screen.Z;
    const Transform* at = GetTransform();
    return at->Position() + at->Rotation() * Vector3(share.X * high * size.X / size.Y, share.Y * high, screen.Z);
}

std::vector<Camera*> Camera::Sorted()
{
    std::vector<Camera*> sorted;
    std::copy_if(_all.begin(), _all.end(), std::back_inserter(sorted), [](const Camera* c) { return !c->IsOverlay; });
    std::stable_sort(
        sorted.begin(), sorted.end(), [](const Camera* a, const Camera* b) { return a->Order < b->Order; });
    return sorted;
}

Camera* Camera::Main()
{
    const auto sorted = Sorted();
    const auto main = std::find_if(sorted.rbegin(), sorted.rend(), [](const Camera* c) { return c->DrawsToScreen(); });
    return main != sorted.rend() ? *main : nullptr;
}

void Camera::DrawTargets(Painter& painter)
{
    LastCosts = {};
    for (MeshRenderer* renderer : MeshRenderer::All())
        if (renderer->GetMesh())
            renderer->Place();
    std::set<const DrawTarget*> begun; // by the first of the cameras that share it
    for (Camera* camera : Sorted())
        if (camera->Target)
        {
            camera->Target->Begin();
            camera->Draw(painter, begun.insert(camera->Target.get()).second);
            camera->Target->End();
        }
}

void Camera::DrawScreen(Painter& painter)
{
    std::vector<Camera*> cameras = Sorted();
    std::erase_if(cameras, [](const Camera* camera) { return !camera->DrawsToScreen(); });
    if (cameras.empty())
        return;
    const Vector2 size = Window::Size();
    const float scale = std::min(RenderSetting::MostWidth / size.X, 1.0f);
    const int samples = RenderSetting::Samples;
    const Vector2 wanted{std::round(size.X * scale), std::round(size.Y * scale)};
    if (scale == 1 && samples <= 1)
        _smooth.reset();
    else if (!_smooth || !(_smooth->Size() == wanted) || _smooth->Samples() != samples)
        _smooth = std::make_unique<DrawTarget>(int(wanted.X), int(wanted.Y), samples);
    if (_smooth)
        _smooth->Begin();
    for (Camera* camera : cameras)
        camera->Draw(painter, camera == cameras.front());
    if (_smooth)
        _smooth->CopyToScreen(size);
    painter.Continue(size);
}

void Camera::Draw(Painter& painter, bool isFirst)
{
    const Vector2 size = Target ? Target->Size() : _smooth ? _smooth->Size() : Window::Size();
    if (isFirst)
        painter.Begin(size, Background);
    else
    {
        painter.Continue(size);
        glClear(GL_DEPTH_BUFFER_BIT); // what earlier ones have drawn hides nothing
    }
    if (!Backdrop.empty())
        DrawBackdrop(painter);
    painter.End();
    const int samples = Target ? Target->Samples() : RenderSetting::Samples;
    DrawSpace(painter, size, samples);
    for (Camera* overlay : Stack)
        if (overlay && overlay->IsActiveAndEnabled())
        {
            glClear(GL_DEPTH_BUFFER_BIT);
            overlay->DrawSpace(painter, size, samples);
        }
}

void Camera::DrawSpace(Painter& painter, Vector2 pixels, int samples)
{
    const Matrix view = View();
    DrawSolid(view, pixels, samples);
    painter.Continue(pixels);
    Canvas::PaintInSpace(painter, Lens(pixels) * view, GetTransform()->Position(), Layers);
    painter.End();
    _space->Begin(EyeOf(*this, Lens(pixels) * view, pixels, false), Daylight::Now());
    _space->Next(SpacePainter::Pass::Blend);
    for (const ParticleSystem* particles : ParticleSystem::All())
        if (IsOn(Layers, *particles) && IsInFront(*particles))
            particles->Draw(*_space);
    if (_space->LastCosts.Faces > 0)
    {
        _space->End();
        LastCosts.Faces += _space->LastCosts.Faces;
    }
    if (HasPostProcessing)
    {
        PostPasses::Draw(pixels, Layers);
        painter.Continue(pixels);
    }
}

void Camera::DrawBackdrop(Painter& painter) const
{
    const auto picture = Pictures::Get(Backdrop);
    if (!picture)
        return;
    // The horizon lies a third up in the picture, which is at least as wide as the view and reaches its upper edge.
    // Turning by a third of a circle passes all of it; then it comes mirrored, so that no seam shows.
    // What the land hides anyway is left out: filling with a picture costs three times as much as with a colour.
    constexpr float HorizonShare = 0.34f, Hidden = 0.2f;
    const Vector2 size = painter.Size();
    const Vector3 forward = GetTransform()->ForwardDirection();
    const float slope = std::tan(FieldOfView * DegreesToRadians / 2);
    const float horizon = size.Y * (0.5f - 0.5f * std::tan(std::asin(forward.Y)) / slope);
    const float scale = std::max(size.X / picture->Size.X, (size.Y - horizon) / (picture->Size.Y * (1 - HorizonShare)));
    const float width = picture->Size.X * scale, height = picture->Size.Y * scale;
    const float foot = std::round(horizon - height * HorizonShare);
    const float turned = std::atan2(forward.X, forward.Z) / (Pi * 2 / 3);
    const Rect& pixels = picture->Pixels.Pixels;
    const int first = int(std::floor(turned));
    const auto edge = [&](int tile) // on whole pixels, or a line shows between two tiles
    { return std::round((float(tile) - turned) * width + (size.X - width) / 2); };
    for (int tile = first - 1; tile <= first + 1; ++tile)
    {
        const bool isMirrored = tile % 2;
        Rect part = pixels;
        if (isMirrored)
            part = {pixels.X + pixels.Width, pixels.Y, -pixels.Width, pixels.Height};
        part.Height *= 1 - Hidden;
        painter.Quad(picture->Pixels, part, {},
            {edge(tile), foot + height * Hidden, edge(tile + 1) - edge(tile), height * (1 - Hidden)}, {});
    }
}

bool Camera::Sees(const MeshRenderer& renderer, const Matrix& view, float aspect) const
{
    if (!renderer.GetMesh() || !(Layers >> renderer.GetSceneObject()->Layer & 1))
        return false;
    const Vector3 middle = view.Direction(renderer.Middle()) + view.Position();
    const float radius = renderer.Radius();
    if (middle.Z < Near - radius || middle.Z > Far + radius)
        return false;
    const float slope = std::tan(FieldOfView * DegreesToRadians / 2);
    const auto isInside = [&](float at, float share)
    {
        if (FlatHeight > 0)
            return std::abs(at) < FlatHeight / 2 * share + radius;
        const float side = slope * share;
        return std::abs(at) - middle.Z * side < radius * std::sqrt(1 + side * side);
    };
    return isInside(middle.Y, 1) && isInside(middle.X, aspect);
}

void Camera::DrawSolid(const Matrix& view, Vector2 pixels, int samples)
{
    using Kind = MeshRenderer::Kind;
    using Pass = SpacePainter::Pass;
    if (!_space)
        _space = std::make_unique<SpacePainter>();
    std::vector<std::pair<float, const MeshRenderer*>> seen; // nearest first: what they hide costs no filling
    for (const MeshRenderer* renderer : MeshRenderer::All())
        if (Sees(*renderer, view, pixels.X / pixels.Y))
            seen.emplace_back((view.Direction(renderer->Middle()) + view.Position()).Z, renderer);
    std::stable_sort(seen.begin(), seen.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    const auto each = [&seen](Kind kind, auto&& call)
    {
        for (const auto& item : seen)
            if (item.second->Stands == kind && !item.second->IsSeeThrough())
                call(*item.second);
    };

    _space->Begin(
        EyeOf(*this, Lens(pixels) * view, pixels, RenderSetting::HasSoftEdges && samples <= 1), Daylight::Now());
    const auto drawParticles = [this](bool isSeeThrough)
    {
        for (const ParticleSystem* particles : ParticleSystem::All())
            if (IsOn(Layers, *particles) && IsSeeThrough(*particles) == isSeeThrough && !IsInFront(*particles))
                particles->Draw(*_space);
    };
    const auto draw = [](const MeshRenderer& renderer) { _space->Add(renderer); };
    each(Kind::Solid, draw);
    drawParticles(false);
    each(Kind::Ground, draw);
    _space->Next(Pass::Blend);
    each(Kind::Mark, draw);
    if (RenderSetting::ShadowDistance > 0)
    {
        _space->Next(Pass::Shadow);
        for (const auto& [depth, renderer] : seen)
            if (renderer->CastsShadow && renderer->Stands == Kind::Solid && depth < RenderSetting::ShadowDistance)
                _space->AddShadow(*renderer, renderer->GroundHeight());
    }
    _space->Next(Pass::Blend);
    for (auto item = seen.rbegin(); item != seen.rend(); ++item) // what lies behind comes first
        if (item->second->IsSeeThrough())
            draw(*item->second);
    drawParticles(true);
    glClear(GL_STENCIL_BUFFER_BIT);
    _space->End();
    LastCosts.Faces += _space->LastCosts.Faces;
    LastCosts.Shadows += _space->LastCosts.Shadows;
}

void Camera::DrawNow()
{
    if (!Target || !Window::IsOpen())
        return;
    for (MeshRenderer* renderer : MeshRenderer::All())
        if (renderer->GetMesh())
            renderer->Place();
    if (!BetweenFrames)
        BetweenFrames = std::make_unique<Painter>();
    Target->Begin();
    Draw(*BetweenFrames, true);
    Target->End();
}

void Camera::Forget()
{
    BetweenFrames.reset();
    _space.reset();
    _smooth.reset();
    PostPasses::Forget();
}

} // namespace Engine
