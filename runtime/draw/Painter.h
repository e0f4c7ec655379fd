// The sprite batcher: draws flat things, text and meshes in the order in which it is asked. Neighbours of one
// kind share a draw call: pictures of one atlas, letters, boxes, lines, and so on.
//
// Colours are straight alpha. `place` maps a thing's own units to the view's space. Nothing allocates once
// warm.
#pragma once

#include "runtime/draw/Device.h"
#include "runtime/draw/Picture.h"
#include "runtime/draw/View.h"

#include <optional>
#include <span>
#include <unordered_map>

class Fonts;
class Mesh;
class TextLayout;

struct LinePoint {
    Vec3 position;
    float width = 1;
    Color color;
};

struct LineStyle {
    bool closed = false;
    bool roundEnds = true;
    float dash = 0, gap = 0; // lengths along the line; no dash draws it whole
};

// A rounded rectangle in the app's style: one face, a darker lip below it, a soft light on top and a
// soft shadow. The size is the face's; a radius of half of it makes a circle.
struct Plate {
    Vec2 size{200, 100};
    float radius = 30;
    Color face{1, 1, 1}, edge{0.8f, 0.8f, 0.8f};
    float lip = 10;           // how far the edge shows below the face
    float shine = 0.18f;      // strength of the light on top
    float shadow = 0.15f;     // strength of the shadow in ink
    Vec2 shadowOffset{0, -8}; //
    float shadowBlur = 10;
};

// How a mesh looks.
struct MeshPaint {
    Color color;
    const Picture* picture = nullptr; // laid around it, without empty margins
    bool lit = true;
    float gloss = 0.25f; // strength of the bright spot, which only curved parts have
    float blend = 0;     // the weight of the blend shape, from 0 to 1
    // With this the picture is a decal: it lies in this colour over the mesh's own, with its empty margins.
    std::optional<Color> decalColor;
};

class Painter {
public:
    Painter(Device& device, Fonts& fonts);
    ~Painter();

    // All drawing happens between these two. The target keeps what it held until something clears it.
    void Begin(DrawnTexture* target = nullptr);
    void End();

    void SetView(const View& view);
    const View& CurrentView() const { return view_; }
    // Fills the view's part of the screen.
    void Clear(Color color);
    // Meshes drawn from now on cover those before them.
    void ClearDepth();
    // Flat things drawn from now on share the depth buffer with meshes: they hide what lies behind them where
    // they are at least half opaque, and are hidden by what lies before. Those in one plane keep their order.
    void SetDepthTest(bool on);
    // What shines adds its light to what is behind it.
    void SetShining(bool shining) { shining_ = shining; }
    // Only what lies inside this rounded rectangle shows, and inside those pushed before it, down to the
    // fourth. `area` is measured in the units of `place`.
    void PushClip(const Affine& place, Rect area, float radius = 0);
    void PopClip();

    void Draw(const Picture& picture, const Affine& place, Color color = {}, const PictureFit& fit = {});
    // The picture hangs like cloth over a relief, whose height map fills the view: it lies flat where that is
    // white, and sinks into the shade where it is dark.
    void DrawBent(const Picture& picture, const Affine& place, Color color, const PictureFit& fit,
                  const Picture& heightMap, float intensity);
    // `border` above 0 leaves the inside out; `blur` softens the edge to both sides.
    void Box(const Affine& place, Rect area, float radius, Color color, float border = 0, float blur = 0);
    void Circle(const Affine& place, float radius, Color color, float border = 0) {
        Box(place, {{-radius, -radius}, {2 * radius, 2 * radius}}, radius, color, border);
    }
    // A part of a ring with round ends, from an angle (0 is right, 90 is up) over a turn, counter-clockwise
    // when positive. `radius` leads to the middle of its width.
    void Arc(const Affine& place, float radius, float width, float fromAngle, float turn, Color color);
    // A slice of a full circle.
    void Slice(const Affine& place, float radius, float fromAngle, float turn, Color color);
    // Five soft points, one up.
    void Star(const Affine& place, float radius, Color color);
    void Draw(const Plate& plate, const Affine& place, Color tint = {});
    // Lines turn their flat side to the viewer. Widths are in the units of `place`.
    void Line(std::span<const LinePoint> points, const Affine& place = {}, const LineStyle& style = {});
    void Draw(const TextLayout& text, const Affine& place, Color color);
    void Draw(Mesh& mesh, const Affine& place, const MeshPaint& paint);

    // Of the frame that ended last.
    int DrawCalls() const { return lastCalls_; }

private:
    struct Vertex {
        Vec3 position;
        Vec2 place;
        std::uint32_t color;
        std::uint32_t shining;
        float along;
        Vec4 shape;
    };
    struct Clip {
        Vec4 x, y, shape; // rows that lead into the area's own space; half size and radius
    };
    struct GlyphSpot {
        Vec2 lowerLeft, upperRight; // in the atlas
        float left, top, width, height;
    };
    static constexpr int CLIPS = 4, GLYPH_SHEET_SIZE = 2048;

    // How something is painted: each has shaders of its own, which are small where much is painted with them.
    enum Look { Pictured, Boxed, Ringed, Sliced, Lined, Starred, Bent, Solid, Looks };
    struct Program {
        unsigned name = 0;
        int toClip = 0, clipX = 0, clipY = 0, clipShape = 0;
    };
    // Triangles that share a draw call, up to the end of their part of the list.
    struct Run {
        Look look;
        unsigned sheet;
        std::size_t end;
    };

    // What the meshes of one draw call have in common, and what each has of its own.
    struct MeshBatch {
        unsigned array, sheet;
        int indices;
        Vec2 corner, size; // of the picture in its atlas, from the upper left
        Vec2 shownFrom, shownTo;
        float gloss, blend;
        bool lit, culls, isMirrored;
        bool operator==(const MeshBatch&) const = default;
    };
    struct Instance {
        Affine place;
        Color tint, ground; // of the picture, and what shows through it
    };

    // A part of one side of a picture: where it lies in its place, and which part of the picture it shows.
    struct Stretch {
        float from, to, sourceFrom, sourceTo;
    };

    // Room for vertices that belong together; the triangles count from the first of them.
    Vertex* Add(Look look, unsigned sheet, int vertices, std::span<const std::uint16_t> triangles);
    // A rectangle for the shader to draw a shape in; a turn in degrees rotates the shape's own axes.
    void AddShape(const Affine& place, Rect area, Look look, Color color, Vec4 shape, float blur, float turn);
    void AddPicture(const Picture& picture, const Affine& place, Color color, const PictureFit& fit);
    void AddPictureCell(Look look, const Picture& picture, const Affine& place, std::uint32_t color,
                        unsigned sheet, const PictureFit& fit, Vec2 size, Stretch x, Stretch y);
    void Flush();
    void DrawRuns(bool depthOnly);
    void FlushMeshes();
    void Upload(Mesh& mesh);
    void BeginDepthTest();
    // Gives the whole view one colour and forgets what was to be drawn below.
    void Cover(Color color);
    bool FillsView(const Affine& place, Rect area, float radius) const;
    const Program& Use(Look look, bool depthOnly = false);
    // The size of a unit in pixels along the two axes of a place.
    Vec2 PixelsPerUnit(const Affine& place) const;
    const GlyphSpot& FindGlyph(std::uint16_t font, std::uint32_t index, float pixels, float& painted);

    Device& device_;
    Fonts& fonts_;
    DrawnTexture* target_ = nullptr;
    View view_;
    bool shining_ = false, testsDepth_ = false;
    int calls_ = 0, lastCalls_ = 0;

    std::vector<Vertex> vertices_;
    std::vector<std::uint32_t> triangles_;
    std::vector<Run> runs_;
    // Either runs or instances wait to be drawn, never both.
    MeshBatch batch_{};
    std::vector<Instance> instances_;
    std::vector<Clip> clips_;
    Program programs_[Looks][CLIPS + 1][2]; // made when they are first needed
    bool isDepthOld_ = true;
    GlHandle array_, vertexBuffer_, triangleBuffer_, white_;

    GlHandle glyphSheet_;
    std::unordered_map<std::uint64_t, GlyphSpot> glyphs_;
    int glyphX_ = 0, glyphY_ = 0, glyphRow_ = 0;
    float freshGlyphs_ = 0; // how many more may be painted in exactly their size

    // Corners of the line at work, in the plane that faces the viewer.
    struct Joint {
        Vec2 at;
        float depth, halfWidth, along;
        std::uint32_t color;
        float pixel; // size of a pixel at this depth

        Vec2 onward{};    // the direction of the stretch that begins here
        float length = 0; // of it
        float turn = 0;   // the sine of the bend
        float reach = 0;  // how far before and behind the bend its inner sides meet
        Vec2 corner{};    // where both stretches meet on the left; on the right it lies opposite
        bool isSmooth = false;
    };
    std::vector<Joint> joints_;
    std::vector<Stretch> across_, down_;
    std::vector<std::uint8_t> rimmed_;
};
