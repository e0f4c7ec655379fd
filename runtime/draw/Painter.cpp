/*
 * Collects shapes, pictures, lines and text as vertices and triangles and draws them with OpenGL
 * ES in as few calls as their order allows. The drawing methods turn their input into vertices
 * through Add, which lengthens the last run while look and texture stay the same; Flush uploads
 * the lot and draws it run by run with the programs that Use builds on demand. View, clips and
 * depth test are read at that moment and not stored with the vertices, so whatever changes them
 * has to flush first. Drawing goes between Begin, which resets this state, and End, which flushes
 * the rest.
 */
#include "runtime/draw/Painter.h"

#include "runtime/draw/Fonts.h"
#include "runtime/draw/Shaders.h"
#include "runtime/draw/TextLayout.h"

#include <GLES3/gl3.h>
#include <cstddef>
#include <stdexcept>
#include <utility>

namespace {
// For four corners listed in order around the quad; both triangles share the diagonal from 0 to 2.
constexpr std::uint16_t QUAD_TRIANGLES[] = {0, 1, 2, 0, 2, 3};

// Builds one program from pieces of source. `defines` switches features on in both stages, and
// `shape` is put before the fragment code that may call it; it can be an empty string. A failed
// compile or link throws.
unsigned Compile(const char* vertex, const char* shape, const char* fragment, const std::string& defines) {
    const GLuint program = glCreateProgram();
    const auto add = [&](GLenum type, std::initializer_list<const char*> parts) {
        const GLuint shader = glCreateShader(type);
        glShaderSource(shader, GLsizei(parts.size()), parts.begin(), nullptr);
        glCompileShader(shader);
        GLint fine = 0;
        glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
        if (!fine) {
            char log[2000] = "";
            glGetShaderInfoLog(shader, sizeof log, nullptr, log);
            throw std::runtime_error(std::string("A shader does not compile: ") + log);
        }
        glAttachShader(program, shader);
        // An attached shader is merely marked here, and OpenGL frees it once the program lets go
        // of it.
        glDeleteShader(shader);
    };
    // The version has to be the very first line of a shader, so the defines follow it.
    const std::string start = "#version 300 es\n" + defines;
    add(GL_VERTEX_SHADER, {start.c_str(), vertex});
    add(GL_FRAGMENT_SHADER, {start.c_str(), Shaders::COMMON, shape, fragment});
    glLinkProgram(program);
    GLint fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (!fine) throw std::runtime_error("The shaders do not fit together");
    return program;
}

GLuint NewName(void (*generate)(GLsizei, GLuint*)) {
    GLuint name = 0;
    generate(1, &name);
    return name;
}
} // namespace

Painter::Painter(Device& device, Fonts& fonts) : device_(device), fonts_(fonts) {
    device_.DrawInto(nullptr);
    array_ = device_.Own(GlHandle::VertexArray, NewName(glGenVertexArrays));
    vertexBuffer_ = device_.Own(GlHandle::Buffer, NewName(glGenBuffers));
    triangleBuffer_ = device_.Own(GlHandle::Buffer, NewName(glGenBuffers));
    glBindVertexArray(array_.Get());
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.Get());
    // The vertex array remembers this binding and the attribute layout below, which is why Flush
    // binds just the array and the vertex buffer before it uploads both.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangleBuffer_.Get());
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, place)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, color)));
    glVertexAttribIPointer(3, 1, GL_UNSIGNED_INT, sizeof(Vertex), at(offsetof(Vertex, shining)));
    glVertexAttribPointer(4, 1, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, along)));
    glVertexAttribPointer(5, 4, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, shape)));
    for (GLuint i = 0; i < 6; ++i) glEnableVertexAttribArray(i);
    glBindVertexArray(0);

    // Leaves the new texture bound, which the swizzle and the upload after the two calls rely on.
    const auto newTexture = [&](GLenum format, int size) {
        const GLuint name = NewName(glGenTextures);
        glBindTexture(GL_TEXTURE_2D, name);
        glTexStorage2D(GL_TEXTURE_2D, 1, format, size, size);
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        return device_.Own(GlHandle::Texture, name);
    };
    glyphSheet_ = newTexture(GL_R8, GLYPH_SHEET_SIZE);
    // One byte of coverage is read as all four channels, which is white with premultiplied alpha.
    // So letters can use the same look as pictures and take their colour from the vertices.
    for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
        glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
    white_ = newTexture(GL_RGBA8, 1);
    const std::uint32_t white = 0xFFFFFFFF;
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &white);
    clips_.reserve(CLIPS);
    vertices_.reserve(1 << 14);
    triangles_.reserve(1 << 15);
}

Painter::~Painter() = default;

// Starts a frame on a texture, or on the screen when `target` is null. target_ has to be set
// before SetView, which reads it to place the viewport.
void Painter::Begin(DrawnTexture* target) {
    target_ = target;
    device_.DrawInto(target);
    glEnable(GL_BLEND);
    // Colours carry premultiplied alpha, so the source is added as it is.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_SCISSOR_TEST);
    clips_.clear();
    shining_ = testsDepth_ = false;
    calls_ = 0;
    // The allowance for painting glyphs at their exact size: each Begin adds 4, up to 400, and
    // FindGlyph takes 1 for every glyph it paints.
    freshGlyphs_ = std::min(freshGlyphs_ + 4, 400.0f);
    const Vec2 size = target ? Vec2(float(target->Width()), float(target->Height()))
                             : Vec2(float(device_.Width()), float(device_.Height()));
    SetView(View::Flat({{}, size}));
    ClearDepth();
}

void Painter::End() {
    Flush();
    if (target_) device_.Finish(target_);
    lastCalls_ = calls_;
}

// What is queued was meant for the old view, and Use passes on view_ at the time of drawing, so
// the flush comes before the change.
void Painter::SetView(const View& view) {
    Flush();
    view_ = view;
    const auto whole = [](float f) { return GLint(std::lround(f)); };
    const Vec2 min = view.pixels.min, max = view.pixels.Max();
    // Both edges are rounded and the size follows from them, so views that share an edge leave no
    // gap: one that ends at 100.4 and one that starts there both use 100.
    const GLint x = whole(min.x), y = whole(min.y), width = whole(max.x) - x, height = whole(max.y) - y;
    const int left = target_ ? 0 : device_.Left();
    glViewport(left + x, y, width, height);
    // This just sets the rectangle. Cover is what switches the scissor on, to keep its clearing
    // inside the view.
    glScissor(left + x, y, width, height);
}

void Painter::Clear(Color color) {
    Cover(color);
    ClearDepth();
}

// The depth buffer is not cleared here but in BeginDepthTest, so a frame without depth tests does
// not pay for it. Shapes already queued still belong to the old depth and are drawn first.
void Painter::ClearDepth() {
    Flush();
    isDepthOld_ = true;
}

void Painter::SetDepthTest(bool on) {
    if (on != testsDepth_) Flush();
    testsDepth_ = on;
}

void Painter::BeginDepthTest() {
    glEnable(GL_DEPTH_TEST);
    // exchange resets the flag, so one ClearDepth leads to one clearing at most. The scissor is
    // off here, so it goes for the whole target and not just the view.
    if (std::exchange(isDepthOld_, false)) glClear(GL_DEPTH_BUFFER_BIT);
    // With equal depth the later one wins, which keeps the drawing order within a plane.
    glDepthFunc(GL_LEQUAL);
}

// Replaces everything in the view by one colour. What is queued lies in this same view, because
// SetView flushes, so it is dropped without being drawn. Clearing does not blend: a see-through
// colour replaces what was there too.
void Painter::Cover(Color color) {
    instances_.clear();
    vertices_.clear();
    triangles_.clear();
    runs_.clear();
    glEnable(GL_SCISSOR_TEST);
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
}

// Tells whether a box hides every pixel of the view, so that Box may clear instead. The four
// corners of the view are taken back into the box's own axes and compared with its half size; a
// box is convex, so the corners are enough.
bool Painter::FillsView(const Affine& place, Rect area, float radius) const {
    const Vec2 x = view_.Step(place.origin, place.x), y = view_.Step(place.origin, place.y);
    // The determinant of the two axes in pixels. At 0 the box is seen edge-on, and the divisions
    // below would fail.
    const float turn = Cross(x, y);
    const Vec3 middle = view_.ToPixels(place.Point(area.Center()));
    if (!view_.IsFlat() || turn == 0 || std::abs(middle.z) > 1) return false;
    // Less than half a pixel may be missing at an edge.
    const Vec2 reach = area.size / 2 + Vec2(0.4f / x.Length(), 0.4f / y.Length()) - Vec2(radius, radius);
    // The radius came off the reach on all sides, which is stricter than needed but keeps round
    // corners out of view. At one pixel per unit, a box 800 wide reaches 400.4 without a radius
    // and 380.4 with one of 20.
    const Vec2 min = view_.pixels.min, max = view_.pixels.Max();
    for (const Vec2 corner : {min, max, Vec2(min.x, max.y), Vec2(max.x, min.y)}) {
        // Solves way = at.x * x + at.y * y for `at` by Cramer's rule.
        const Vec2 way = corner - middle.xy(), at(Cross(way, y) / turn, Cross(x, way) / turn);
        const bool isInside = std::abs(at.x) <= reach.x && std::abs(at.y) <= reach.y;
        if (!isInside) return false;
    }
    return true;
}

// Cuts everything drawn until the matching PopClip to a rounded box, inside the clips already
// there. Use passes all clips to the shader, so what was queued before has to be drawn first.
void Painter::PushClip(const Affine& place, Rect area, float radius) {
    Flush();
    if (clips_.size() == CLIPS) throw std::logic_error("Clips lie too deep in each other");
    const Affine in = place.Moved(area.Center()).Inverse();
    const Vec2 half = area.size / 2;
    // The first two rows of the inverse: their products with a point and a 1 give its place in the
    // clip's own axes, measured from the centre. The third row, the distance from the clip's
    // plane, is left out.
    clips_.push_back({{in.x.x, in.y.x, in.z.x, in.origin.x},
                      {in.x.y, in.y.y, in.z.y, in.origin.y},
                      {half.x, half.y, std::min({radius, half.x, half.y}), 0}});
}

void Painter::PopClip() {
    Flush();
    // Needs a clip from PushClip, as pop_back on an empty vector is undefined.
    clips_.pop_back();
}

// Gets the program for a look and the current number of clips ready for drawing. Each combination
// is compiled when it is first asked for, so a new one costs time in the middle of a frame. The
// uniforms are set on every call, because a program keeps its old values while view and clips move
// on.
const Painter::Program& Painter::Use(Look look, bool depthOnly) {
    const GLsizei clips = GLsizei(clips_.size());
    Program& program = programs_[look][clips][depthOnly];
    if (!program.name) {
        static constexpr struct {
            const char *vertex, *shape, *fragment;
        } sources[Looks] = {{Shaders::FLAT_VERTEX, "", Shaders::PICTURE_FRAGMENT},
                            {Shaders::FLAT_VERTEX, "", Shaders::BOX_FRAGMENT},
                            {Shaders::FLAT_VERTEX, Shaders::RING, Shaders::SHAPE_FRAGMENT},
                            {Shaders::FLAT_VERTEX, Shaders::SLICE, Shaders::SHAPE_FRAGMENT},
                            {Shaders::FLAT_VERTEX, Shaders::LINE, Shaders::SHAPE_FRAGMENT},
                            {Shaders::FLAT_VERTEX, Shaders::STAR, Shaders::SHAPE_FRAGMENT},
                            {Shaders::FLAT_VERTEX, "", Shaders::PICTURE_FRAGMENT},
                            {Shaders::MESH_VERTEX, "", Shaders::MESH_FRAGMENT}};
        // `look` is the index, so the rows of the table have to keep the order of the looks.
        const auto& source = sources[look];
        // The number of clips is a constant in the shader, hence a program for each from 0 up to
        // CLIPS, the limit that PushClip enforces.
        const std::string defines = "#define CLIPS " + std::to_string(clips) + "\n" +
                                    (depthOnly ? "#define DEPTH_ONLY\n" : "") +
                                    (look == Bent ? "#define BENT\n" : "");
        const GLuint name = Compile(source.vertex, source.shape, source.fragment, defines);
        const auto uniform = [&](const char* of) { return glGetUniformLocation(name, of); };
        program = {name, uniform("toClip"), uniform("clipX"), uniform("clipY"), uniform("clipShape")};
    }
    glUseProgram(program.name);
    glUniformMatrix4fv(program.toClip, 1, false, view_.toClip.m);
    if (clips == 0) return program;
    Vec4 x[CLIPS], y[CLIPS], shape[CLIPS];
    for (int i = 0; i < clips; ++i) {
        const Clip& clip = clips_[std::size_t(i)];
        x[i] = clip.x, y[i] = clip.y, shape[i] = clip.shape;
    }
    glUniform4fv(program.clipX, clips, &x[0].x);
    glUniform4fv(program.clipY, clips, &y[0].x);
    glUniform4fv(program.clipShape, clips, &shape[0].x);
    return program;
}

// Draws all that is queued and empties the queue. Meshes go first: Add flushes them before it
// queues a shape, so any that wait here were added later than no shape in a way that Add would
// have to sort out.
void Painter::Flush() {
    FlushMeshes();
    if (runs_.empty()) return;
    glBindVertexArray(array_.Get());
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.Get());
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices_.size() * sizeof(Vertex)), vertices_.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles_.size() * sizeof(std::uint32_t)),
                 triangles_.data(), GL_STREAM_DRAW);
    glActiveTexture(GL_TEXTURE0);
    if (testsDepth_) {
        // Colour first, from a little nearer, so that things in one plane don't z-fight; then the depth of
        // what is opaque, so that soft edges and shadows hide nothing.
        BeginDepthTest();
        // Not before BeginDepthTest: a closed mask would also keep its glClear from touching the
        // depth.
        glDepthMask(false);
        glEnable(GL_POLYGON_OFFSET_FILL);
        glPolygonOffset(-1, -8);
        DrawRuns(false);
        glDisable(GL_POLYGON_OFFSET_FILL);
        // The second pass draws the same runs without the offset and without colour, so the depth
        // that is kept is the true one.
        glDepthMask(true);
        glColorMask(false, false, false, false);
        DrawRuns(true);
        glColorMask(true, true, true, true);
        glDisable(GL_DEPTH_TEST);
    } else {
        DrawRuns(false);
    }
    glBindVertexArray(0);
    // clear keeps the memory, so later batches of this size need no new allocation.
    vertices_.clear();
    triangles_.clear();
    runs_.clear();
}

// Runs lie one after the other in the index buffer and store just their end. With ends at 6 and
// 18, the first draws indices 0 to 5 and the second 6 to 17.
void Painter::DrawRuns(bool depthOnly) {
    std::size_t begin = 0;
    for (const Run& run : runs_) {
        Use(run.look, depthOnly);
        // Shapes that need no texture have sheet 0, and the bound one may stay.
        if (run.sheet) glBindTexture(GL_TEXTURE_2D, run.sheet);
        glDrawElements(GL_TRIANGLES, GLsizei(run.end - begin), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(begin * sizeof(std::uint32_t)));
        begin = run.end;
    }
    calls_ += int(runs_.size());
}

// Queues vertices and their triangles, whose indices count from the first of the new vertices. The
// caller fills in what the pointer leads to and has to be done before the next Add or Flush, since
// the vector may move or be emptied.
Painter::Vertex* Painter::Add(Look look, unsigned sheet, int vertices,
                              std::span<const std::uint16_t> triangles) {
    FlushMeshes();
    const std::size_t first = vertices_.size();
    for (const std::uint16_t i : triangles) triangles_.push_back(std::uint32_t(first + i));
    // A new run, and with it another draw call, is needed only where look or texture differ from
    // the last one. Runs further back are not joined, as that would change what covers what.
    if (runs_.empty() || runs_.back().look != look || runs_.back().sheet != sheet)
        runs_.push_back({look, sheet});
    runs_.back().end = triangles_.size();
    vertices_.resize(first + std::size_t(vertices));
    Vertex* added = &vertices_[first];
    for (int i = 0; i < vertices; ++i) added[i].shining = shining_;
    return added;
}

// In a view with perspective this holds near the origin of `place`, so AddShape first moves the
// origin to the middle of its area.
Vec2 Painter::PixelsPerUnit(const Affine& place) const {
    return {view_.Step(place.origin, place.x).Length(), view_.Step(place.origin, place.y).Length()};
}

// Queues one quad on which the shader works out the shape. `place` is the offset from the centre
// in the shape's own units, `along` carries the blur, and the four numbers in `shape` mean what
// the look makes of them.
void Painter::AddShape(const Affine& place, Rect area, Look look, Color color, Vec4 shape, float blur,
                       float turn) {
    const Vec2 pixels = PixelsPerUnit(place.Moved(area.Center()));
    if (color.a <= 0 || pixels.x < 1e-4f || pixels.y < 1e-4f) return;
    // A pixel more on each side gives the smooth edge its room.
    const Vec2 half = area.size / 2 + Vec2(blur + 1 / pixels.x, blur + 1 / pixels.y);
    const Vec2 center = area.Center();
    const std::uint32_t packed = PackedRgba(color);
    Vertex* v = Add(look, 0, 4, QUAD_TRIANGLES);
    for (const Vec2 corner : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)}) {
        const Vec2 at = half * corner;
        v->position = place.Point(center + at);
        // Turns what the shader sees and not the quad, so that arcs and slices reach it in one
        // standard direction.
        v->place = turn == 0 ? at : Rotated(at, turn);
        v->color = packed;
        v->along = blur;
        v->shape = shape;
        ++v;
    }
}

void Painter::Box(const Affine& place, Rect area, float radius, Color color, float border, float blur) {
    const Vec2 half = area.size / 2;
    radius = std::min({std::max(radius, 0.0f), half.x, half.y});
    // To clear the screen is much cheaper than to paint it.
    const bool hides =
        color.a >= 1 && border <= 0 && blur <= 0 && !shining_ && !testsDepth_ && clips_.empty();
    // Cover also drops what this box would have hidden, so a background over the whole view costs
    // no triangles at all.
    if (hides && FillsView(place, area, radius)) return Cover(color);
    // Half a size, radius and border, in the order the box shader gets them.
    AddShape(place, area, Boxed, color, {half.x, half.y, radius, border}, blur, 0);
}

// An arc around the origin of `place`, with `radius` running through the middle of its width. A
// negative turn goes the other way, and a turn of 360 or more becomes a ring, which has no ends.
void Painter::Arc(const Affine& place, float radius, float width, float fromAngle, float turn, Color color) {
    const float half = std::min(std::abs(turn), 360.0f) / 2;
    if (half == 0) return;
    if (half == 180) return Circle(place, radius + width / 2, color, width);
    const float middle = fromAngle + turn / 2, reach = radius + width / 2;
    const Vec2 edge = Rotated({0, 1}, -half);
    // The shader gets the arc with its middle pointing up, plus the direction of one end. From 0
    // over a turn of 90 the middle is at 45, so the place is rotated by 90 - 45 = 45.
    AddShape(place, {{-reach, -reach}, {2 * reach, 2 * reach}}, Ringed, color,
             {edge.x, edge.y, radius, width / 2}, 0, 90 - middle);
}

void Painter::Slice(const Affine& place, float radius, float fromAngle, float turn, Color color) {
    const float half = std::min(std::abs(turn), 360.0f) / 2;
    if (half == 0) return;
    if (half == 180) return Circle(place, radius, color);
    const Vec2 edge = Rotated({0, 1}, -half);
    AddShape(place, {{-radius, -radius}, {2 * radius, 2 * radius}}, Sliced, color,
             {edge.x, edge.y, radius, 0}, 0, 90 - (fromAngle + turn / 2));
}

void Painter::Star(const Affine& place, float radius, Color color) {
    AddShape(place, {{-radius, -radius}, {2 * radius, 2 * radius}}, Starred, color, {radius, 0, 0, 0}, 0, 0);
}

// Painted from back to front: shadow, lip, face, shine. The lip is a box as large as face and lip
// together, of which the face leaves the lower rim to be seen. With a size of 100 by 40 and a lip
// of 6, the face goes from -20 to 20 and the whole from -26 to 20.
void Painter::Draw(const Plate& plate, const Affine& place, Color tint) {
    const Rect face = {-plate.size / 2, plate.size};
    const Rect whole = {face.min - Vec2(0, plate.lip), face.size + Vec2(0, plate.lip)};
    if (plate.shadow > 0)
        Box(place, {whole.min + plate.shadowOffset, whole.size}, plate.radius,
            Color::Hex(0x24304A, plate.shadow * tint.a), 0, plate.shadowBlur);
    if (plate.lip > 0) Box(place, whole, plate.radius, plate.edge * tint);
    Box(place, face, plate.radius, plate.face * tint);
    if (plate.shine > 0) {
        // A pill that keeps its distance from the rounded corners.
        const float inset = std::min(face.size.x, face.size.y) * 0.06f, height = face.size.y * 0.2f;
        const float top = face.Max().y - face.size.y * 0.1f;
        const float side = std::max(inset, plate.radius * 0.35f);
        // For a face of 200 by 50 with radius 20 this is a pill 186 wide and 10 high, from 10 to
        // 20 above the middle.
        Box(place, {{face.min.x + side, top - height}, {face.size.x - 2 * side, height}}, height / 2,
            Color(1, 1, 1, plate.shine * tint.a));
    }
}

// Pictures

namespace {
// A corner of a polygon in the picture's units, with its place on the sheet.
struct Corner {
    Vec2 at, place;
};

// Keeps the part of a polygon on the left of a ray from the centre.
int CutAlong(Corner* corners, int count, Vec2 center, float angle) {
    // Goes around the polygon, keeps corners on the left or on the line, and adds one where an
    // edge crosses it. The result replaces `corners`, which needs room for it: a convex polygon
    // grows by one corner at most per cut.
    const Vec2 ray = Rotated({1, 0}, angle);
    Corner kept[12];
    int n = 0;
    for (int i = 0; i < count; ++i) {
        const Corner &a = corners[i], &b = corners[(i + 1) % count];
        const float sideA = Cross(ray, a.at - center), sideB = Cross(ray, b.at - center);
        if (sideA >= 0) kept[n++] = a;
        if ((sideA >= 0) != (sideB >= 0)) {
            // Where the edge meets the line: sides of 3 and -1 give 0.75. One is below 0 and the
            // other is not, so the divisor is not 0.
            const float t = sideA / (sideA - sideB);
            kept[n++] = {Lerp(a.at, b.at, t), Lerp(a.place, b.place, t)};
        }
    }
    std::copy(kept, kept + n, corners);
    return n;
}
} // namespace

void Painter::AddPictureCell(Look look, const Picture& picture, const Affine& place, std::uint32_t color,
                             unsigned sheet, const PictureFit& fit, Vec2 size, Stretch x, Stretch y) {
    // Empty margins are not on the sheet, and what a straight fill has not reached yet is cut off.
    const auto keep = [](Stretch& s, float from, float to, bool source) {
        // Cuts one range of a stretch and shortens the paired one in proportion. If 0 to 100 shows
        // source 0 to 50 and the source is cut to start at 10, the drawn range starts at 20.
        float &low = source ? s.sourceFrom : s.from, &high = source ? s.sourceTo : s.to;
        float &otherLow = source ? s.from : s.sourceFrom, &otherHigh = source ? s.to : s.sourceTo;
        const float a = low, b = high, c = otherLow, d = otherHigh;
        low = std::max(a, from);
        high = std::min(b, to);
        // Tells that nothing is left, and also keeps the division below from an empty range.
        if (b <= a || high <= low) return false;
        otherLow = Lerp(c, d, (low - a) / (b - a));
        otherHigh = Lerp(c, d, (high - a) / (b - a));
        return true;
    };
    const Rect drawn = picture.drawn;
    if (!keep(x, drawn.min.x, drawn.Max().x, true) || !keep(y, drawn.min.y, drawn.Max().y, true)) return;
    // For the straight fills. An amount of 0.25 on a width of 80 keeps 0 to 20 from the left, or
    // 60 to 80 from the right; the source is cut along with it, so the picture is uncovered and
    // not squeezed.
    const Vec2 filled = size * fit.amount;
    if (fit.fill == PictureFit::FromLeft && !keep(x, 0, filled.x, false)) return;
    if (fit.fill == PictureFit::FromRight && !keep(x, size.x - filled.x, size.x, false)) return;
    if (fit.fill == PictureFit::FromBottom && !keep(y, 0, filled.y, false)) return;
    if (fit.fill == PictureFit::FromTop && !keep(y, size.y - filled.y, size.y, false)) return;

    const Vec2 perUnit = (picture.upperRight - picture.lowerLeft) * Vec2(1 / drawn.size.x, 1 / drawn.size.y);
    const auto onSheet = [&](float sourceX, float sourceY) {
        return picture.lowerLeft + perUnit * (Vec2(sourceX, sourceY) - drawn.min);
    };
    const Corner cell[4] = {{{x.from, y.from}, onSheet(x.sourceFrom, y.sourceFrom)},
                            {{x.from, y.to}, onSheet(x.sourceFrom, y.sourceTo)},
                            {{x.to, y.to}, onSheet(x.sourceTo, y.sourceTo)},
                            {{x.to, y.from}, onSheet(x.sourceTo, y.sourceFrom)}};
    // Corners are measured from the pivot before they are flipped, so a flipped picture stays on
    // its pivot.
    const Vec2 pivot = picture.pivot * size, flip(fit.flipX ? -1.0f : 1.0f, fit.flipY ? -1.0f : 1.0f);
    const auto add = [&](const Corner* corners, int count) {
        // Triangles from corner 0 to each pair of neighbours, which fills a convex polygon. The
        // table goes up to 8 corners, and two cuts of a quad give at most 6.
        constexpr std::uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6, 0, 6, 7};
        if (count < 3) return;
        Vertex* v = Add(look, sheet, count, std::span(fan).first(std::size_t(count - 2) * 3));
        for (int i = 0; i < count; ++i) {
            v[i].position = place.Point((corners[i].at - pivot) * flip);
            v[i].place = corners[i].place;
            v[i].color = color;
        }
    };
    if ((fit.fill != PictureFit::Clockwise && fit.fill != PictureFit::CounterClockwise) || fit.amount >= 1)
        return add(cell, 4);
    // A turning fill is one or two pieces of up to half a turn.
    const float turn = Clamp01(fit.amount) * 360;
    // Both directions are handled as a counterclockwise sweep, so a clockwise fill starts where it
    // will end.
    const float from = fit.fill == PictureFit::Clockwise ? fit.startAngle - turn : fit.startAngle;
    for (float done = 0; done < turn; done += 180) {
        const float piece = std::min(turn - done, 180.0f);
        Corner cut[12];
        std::copy(cell, cell + 4, cut);
        // Left of the first ray and, with 180 added, right of the second one. Two such cuts can't
        // leave more than half a turn, so 270 from angle 0 is drawn as 0 to 180 and 180 to 270.
        int count = CutAlong(cut, 4, size / 2, from + done);
        count = CutAlong(cut, count, size / 2, from + done + piece + 180);
        add(cut, count);
    }
}

// The size of the drawn part has to be above 0, as AddPictureCell divides by it.
static bool Shows(const Picture& picture, Color color) {
    return picture.sheet && color.a > 0 && picture.drawn.size.x > 0 && picture.drawn.size.y > 0;
}

void Painter::Draw(const Picture& picture, const Affine& place, Color color, const PictureFit& fit) {
    if (!Shows(picture, color)) return;
    if (picture.sheet->edge != Texture::Edge::Repeat) return AddPicture(picture, place, color, fit);
    // Each tile is a quad of its own. A sampler that wraps would draw the opposite edge as a hairline around
    // them.
    const auto wrap = [&](GLint mode) {
        // A wrap mode belongs to the texture and counts at the time of drawing. The first flush
        // draws older shapes while it still repeats, the second draws this picture while it is
        // clamped.
        Flush();
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, device_.Use(*picture.sheet));
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, edge, mode);
    };
    wrap(GL_CLAMP_TO_EDGE);
    AddPicture(picture, place, color, fit);
    wrap(GL_REPEAT);
}

void Painter::DrawBent(const Picture& picture, const Affine& place, Color color, const PictureFit& fit,
                       const Picture& heightMap, float intensity) {
    if (!Shows(picture, color) || !heightMap.sheet) return;
    // Leaves this picture alone in the queue, so the flush at the end draws it with the uniforms
    // and the height map set here.
    Flush();
    const unsigned sheet = device_.Use(*picture.sheet), heights = device_.Use(*heightMap.sheet);
    const Vec2 size = fit.size == Vec2() ? picture.size : fit.size;
    constexpr int cells = 14; // on each side of the grid, whose vertices the shader moves
    const auto strip = [](int i, float length, float source, float sourceLength) {
        // With a length of 140, strip 3 of the 14 goes from 30 to 40.
        const float from = float(i) / cells, to = float(i + 1) / cells;
        return Stretch{from * length, to * length, source + from * sourceLength, source + to * sourceLength};
    };
    const Rect part = {fit.part.min * picture.size, fit.part.size * picture.size};
    for (int y = 0; y < cells; ++y)
        for (int x = 0; x < cells; ++x)
            AddPictureCell(Bent, picture, place, PackedRgba(color), sheet, fit, size,
                           strip(x, size.x, part.min.x, part.size.x),
                           strip(y, size.y, part.min.y, part.size.y));

    const Vec2 flip(fit.flipX ? -1.0f : 1.0f, fit.flipY ? -1.0f : 1.0f);
    // The centre of the picture in space, with pivot and flip applied as in AddPictureCell.
    const Vec3 middle = place.Point((Vec2(0.5f, 0.5f) - picture.pivot) * size * flip);
    const float extent = std::min(size.x * place.x.Length(), size.y * place.y.Length());
    const Vec3 axes[] = {view_.right * extent, view_.up * extent, middle};
    const Vec2 low = heightMap.lowerLeft, high = heightMap.upperRight;
    // With a depth test the runs are drawn by two programs, and each holds its own uniforms. They
    // keep them when DrawRuns calls Use again.
    for (int depthOnly = 0; depthOnly <= int(testsDepth_); ++depthOnly) {
        const GLuint program = Use(Bent, depthOnly).name;
        glUniform1i(glGetUniformLocation(program, "heights"), 1);
        glUniform4f(glGetUniformLocation(program, "heightsPart"), low.x, low.y, high.x, high.y);
        glUniformMatrix3fv(glGetUniformLocation(program, "cloth"), 1, false, &axes[0].x);
        glUniform1f(glGetUniformLocation(program, "intensity"), intensity);
    }
    // Unit 1, because DrawRuns binds the picture itself to unit 0.
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, heights);
    Flush();
}

void Painter::AddPicture(const Picture& picture, const Affine& place, Color color, const PictureFit& fit) {
    const Vec2 size = fit.size == Vec2() ? picture.size : fit.size;
    const std::uint32_t packed = PackedRgba(color);
    const unsigned sheet = device_.Use(*picture.sheet);
    // The whole part of the picture is one cell. The other modes divide it by its borders into up
    // to three columns and rows, with more in the middle when it is tiled.
    if (fit.mode == PictureFit::Stretched) {
        const Vec2 from = fit.part.min * picture.size, to = fit.part.Max() * picture.size;
        return AddPictureCell(Pictured, picture, place, packed, sheet, fit, size, {0, size.x, from.x, to.x},
                              {0, size.y, from.y, to.y});
    }

    // Borders that don't fit shrink together, so that round corners stay round.
    const Border& border = picture.border;
    // Borders of 20 and 20 on a width of 30 give 0.75, so each is drawn 15 wide. The 1 keeps a
    // picture without borders from a division by 0.
    const float shrink = std::min({1.0f, size.x / std::max(border.left + border.right, 1.0f),
                                   size.y / std::max(border.bottom + border.top, 1.0f)});
    const auto divide = [&](std::vector<Stretch>& stretches, float length, float source, float low,
                            float high) {
        stretches.clear();
        const float middle = source - low - high, end = length - high * shrink;
        float at = low * shrink;
        if (low > 0) stretches.push_back({0, at, 0, low});
        if (fit.mode == PictureFit::Tiled && middle > 0) {
            // The last tile is cut and not squeezed: with a source of 100, borders of 20 and a
            // length of 200, tiles start at 20, 80 and 140, and the third shows 40 of its 60. The
            // 0.01 avoids a sliver from rounding.
            for (; at < end - 0.01f; at += middle) {
                const float step = std::min(middle, end - at);
                stretches.push_back({at, at + step, low, low + step});
            }
        } else if (end > at) {
            stretches.push_back({at, end, low, source - high});
        }
        if (high > 0) stretches.push_back({end, length, source - high, source});
    };
    divide(across_, size.x, picture.size.x, border.left, border.right);
    divide(down_, size.y, picture.size.y, border.bottom, border.top);
    for (const Stretch& y : down_)
        for (const Stretch& x : across_)
            AddPictureCell(Pictured, picture, place, packed, sheet, fit, size, x, y);
}

// Lines

// Each stretch between two points is a hexagon whose ends meet the next one's without overlapping, so that
// lines can be see-through. Outer corners and ends are drawn as parts of circles by the shader.
void Painter::Line(std::span<const LinePoint> points, const Affine& place, const LineStyle& style) {
    // Works in the plane of the screen: each point becomes a place along `right` and `up`, and its
    // depth is kept apart until `set` puts the three together again.
    const Vec3 right = view_.right, up = view_.up, forward = Cross(right, up);
    const float scale = std::sqrt((place.x.Length() * place.y.Length()));
    // The size of a pixel in space at a point. A flat view needs it once, one with perspective at
    // every point.
    const auto pixelAt = [&](Vec3 p) { return 1 / std::max(view_.Step(p, up).Length(), 1e-6f); };
    const bool isFlat = view_.IsFlat();
    float pixel = pixelAt(place.origin);
    joints_.clear();
    for (const LinePoint& point : points) {
        const Vec3 p = place.Point(point.position);
        const Vec2 at(Dot(p, right), Dot(p, up));
        // Points this close give no usable direction, and the division by the length further down
        // would fail.
        if (!joints_.empty() && Distance(joints_.back().at, at) < 1e-5f) continue;
        if (!isFlat) pixel = pixelAt(p);
        // Lines thinner than a pixel grow paler instead.
        const float width = point.width * scale, shown = std::max(width, pixel);
        const float along = joints_.empty() ? 0 : joints_.back().along + Distance(joints_.back().at, at);
        // A line a quarter of a pixel wide is drawn one pixel wide with a quarter of its alpha.
        joints_.push_back({at, Dot(p, forward), shown / 2, along,
                           PackedRgba(point.color.WithAlpha(point.color.a * width / shown)), pixel});
    }
    bool closed = style.closed;
    // A closed line may repeat its first point at the end. That would make a stretch without
    // length, so the repeated one goes.
    if (closed && joints_.size() > 1 && Distance(joints_.front().at, joints_.back().at) < 1e-5f)
        joints_.pop_back();
    closed = closed && joints_.size() > 2;
    const int count = int(joints_.size());
    if (count == 0) return;

    // Dashes stretch a little, so that a whole number of them fills the line.
    Vec4 dashes = {style.dash * scale, style.gap * scale, joints_[0].halfWidth,
                   style.roundEnds ? 1.0f : 0.0f};
    // An open line counts one more gap, so that it ends with a dash. A closed line of 56 with a
    // dash of 6 and a gap of 4 has 5.6 periods, which become 6, each shrunk by 56 / 10 / 6 = 0.93.
    if (style.dash > 0) {
        const float length =
            joints_.back().along + (closed ? Distance(joints_.back().at, joints_[0].at) : dashes.y);
        const float period = dashes.x + dashes.y,
                    stretch = length / period / std::max(1.0f, std::round(length / period));
        dashes.x *= stretch;
        dashes.y *= stretch;
    }
    // `inHalfWidths` is measured in half widths from the middle, so the edge lies at 1 whatever
    // the width.
    const auto set = [&](Vertex& v, const Joint& joint, Vec2 offset, Vec2 inHalfWidths, float along) {
        const Vec2 at = joint.at + offset;
        v.position = right * at.x + up * at.y + forward * joint.depth;
        v.place = inHalfWidths;
        v.color = joint.color;
        v.along = along;
        v.shape = dashes;
    };
    // A part of a circle around a joint, from one direction over a turn of up to half a circle.
    const auto addRound = [&](const Joint& joint, Vec2 from, float turn) {
        // The corner of a piece lies where the tangents at its two ends meet. For 90 degrees that
        // is 1.41 radii away, but towards 180 it runs off to infinity, hence two pieces.
        const int pieces = std::abs(turn) > 90 ? 2 : 1;
        const float grown = joint.halfWidth + joint.pixel, piece = turn / float(pieces);
        for (int i = 0; i < pieces; ++i) {
            const Vec2 a = Rotated(from, piece * float(i)), b = Rotated(from, piece * float(i + 1));
            const Vec2 corner = (a + b) / std::max(1 + Dot(a, b), 1e-3f);
            Vertex* v = Add(Lined, 0, 4, QUAD_TRIANGLES);
            const Vec2 offsets[] = {{}, a * grown, corner * grown, b * grown};
            for (const Vec2 offset : offsets) set(*v++, joint, offset, offset / joint.halfWidth, joint.along);
        }
    };
    // One point has no direction: two half circles make a dot of it, and without round ends there
    // is nothing to draw.
    if (count == 1) {
        if (!style.roundEnds) return;
        addRound(joints_[0], {1, 0}, 180);
        addRound(joints_[0], {-1, 0}, 180);
        return;
    }

    const int stretches = closed ? count : count - 1;
    const auto jointAfter = [&](int i) -> Joint& { return joints_[std::size_t((i + 1) % count)]; };
    for (int i = 0; i < stretches; ++i) {
        Joint& joint = joints_[std::size_t(i)];
        const Vec2 way = jointAfter(i).at - joint.at;
        joint.length = way.Length();
        joint.onward = way / joint.length;
    }
    // Joints between two stretches. The ends of an open line are left out, so they keep a turn of
    // 0 and get square sides.
    for (int i = 0; i < (closed ? count : count - 2); ++i) {
        const Joint& before = joints_[std::size_t(i)];
        Joint& joint = jointAfter(i);
        const Vec2 in = before.onward, out = joint.onward;
        const float grown = joint.halfWidth + joint.pixel, shortest = std::min(before.length, joint.length);
        joint.turn = Cross(in, out);
        // The sine over 1 plus the cosine is the tangent of half the angle: how far from the joint
        // the inner sides meet. A right angle gives `grown` itself.
        joint.reach = grown * std::abs(joint.turn) / std::max(1 + Dot(in, out), 1e-3f);
        // The bends of a curve need no round corner, and no gap opens where both stretches end in one point.
        joint.isSmooth = Dot(in, out) > 0.985f && joint.reach < shortest / 2;
        // A sharp turn would otherwise place the inner corner beyond the far end of the shorter
        // stretch.
        joint.reach = std::min(joint.reach, shortest);
        // The shared mitre corner of both stretches. It is read just for smooth joints, so a line
        // that turns straight back, where the divisor is 0, does not use it.
        joint.corner = (in + out).Perpendicular() * (grown / (1 + Dot(in, out)));
    }
    for (int i = 0; i < stretches; ++i) {
        const Joint &a = joints_[std::size_t(i)], &b = jointAfter(i);
        // `side` points to the left of the way, the same side for which a positive `turn` is the
        // inside.
        const Vec2 along = a.onward, side = along.Perpendicular();
        constexpr std::uint16_t hexagon[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5};
        Vertex* v = Add(Lined, 0, 6, hexagon);
        // On the inside the sides of two stretches meet, on the outside a round corner lies between them.
        const auto edge = [&](const Joint& joint, float sign, float inwards, float at) {
            const float grown = joint.halfWidth + joint.pixel;
            // `sign` picks the left or right side and `inwards` the way from the joint into this
            // stretch. The distance along the line is corrected by the same shift, so dashes are
            // cut straight across.
            Vec2 offset = side * (grown * sign);
            if (joint.isSmooth)
                offset = joint.corner * sign;
            else if (joint.turn * sign > 0)
                offset += along * (joint.reach * inwards);
            set(*v++, joint, offset, {0, grown / joint.halfWidth * sign}, at + Dot(offset, along));
        };
        // Not b.along: the closing stretch leads back to the first joint, where the distance is 0.
        const float end = a.along + a.length;
        set(*v++, a, {}, {}, a.along);
        edge(a, 1, 1, a.along);
        edge(b, 1, -1, end);
        set(*v++, b, {}, {}, end);
        edge(b, -1, -1, end);
        edge(a, -1, 1, a.along);
        // Fills the outer wedge from this stretch's side to the next one's. It comes after the six
        // vertices are written, because Add may move them.
        if (b.turn != 0 && !b.isSmooth) addRound(b, b.turn > 0 ? -side : side, SignedAngle(along, b.onward));
    }
    // Both caps turn left by half a circle, at the start from the left side around the back, at
    // the end from the right side around the front. The last joint has no direction of its own, so
    // the stretch before it gives one.
    if (!closed && style.roundEnds) {
        addRound(joints_.front(), joints_.front().onward.Perpendicular(), 180);
        addRound(joints_.back(), -joints_[std::size_t(count - 2)].onward.Perpendicular(), 180);
    }
}

// Text

const Painter::GlyphSpot& Painter::FindGlyph(std::uint16_t font, std::uint32_t index, float pixels,
                                             float& painted) {
    // Sizes lie on a ladder of steps too small to see. While text grows and shrinks, a coarser one does.
    constexpr int steps = 64, coarse = 16;
    // A step is a factor of 2^(1/64), about 1.1 percent. 20 pixels give rung 277, which is painted
    // at 20.09.
    int rung = int(std::lround(std::log2(std::max(pixels, 4.0f)) * steps));
    // Font, rung and index share one number. The rung is read at each call, so the key follows
    // when a coarser rung is chosen below.
    const auto key = [&] { return std::uint64_t(font) << 48 | std::uint64_t(rung) << 32 | index; };
    auto found = glyphs_.find(key());
    if (found == glyphs_.end() && freshGlyphs_ < 1) {
        // Rounded up, so that letters are shrunk and not blown up: rung 277 becomes 288, painted
        // at 22.6. Many sizes then share one glyph, until Begin has refilled the allowance.
        rung = (rung + coarse - 1) / coarse * coarse;
        found = glyphs_.find(key());
    }
    painted = std::exp2(float(rung) / steps);
    if (found != glyphs_.end()) return found->second;

    freshGlyphs_ = std::max(0.0f, freshGlyphs_ - 1);
    const Fonts::Bitmap bitmap = fonts_.Paint(font, index, painted);
    // Glyphs are put side by side in rows, each row as high as its tallest glyph. The 2 is the rim
    // on both sides.
    if (glyphX_ + bitmap.width + 2 > GLYPH_SHEET_SIZE) {
        glyphX_ = 0;
        glyphY_ += glyphRow_;
        glyphRow_ = 0;
    }
    if (glyphY_ + bitmap.height + 2 > GLYPH_SHEET_SIZE) {
        // Full: what is drawn so far keeps its letters, the rest starts a new sheet.
        Flush();
        // After the flush no queued quad refers to the old places any more. References handed out
        // before end here.
        glyphs_.clear();
        glyphX_ = glyphY_ = glyphRow_ = 0;
    }
    glyphRow_ = std::max(glyphRow_, bitmap.height + 2);
    if (bitmap.width > 0) {
        // With an empty rim, which also wipes what was there before.
        const int width = bitmap.width + 2, height = bitmap.height + 2;
        rimmed_.assign(std::size_t(width) * std::size_t(height), 0);
        for (int y = 0; y < bitmap.height; ++y)
            std::copy_n(bitmap.coverage + y * bitmap.pitch, bitmap.width,
                        &rimmed_[std::size_t((y + 1) * width + 1)]);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, glyphSheet_.Get());
        // Rows of single bytes follow each other directly, without the padding to four bytes that
        // OpenGL expects by default.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, glyphX_, glyphY_, width, height, GL_RED, GL_UNSIGNED_BYTE,
                        rimmed_.data());
    }
    const Vec2 corner = {float(glyphX_), float(glyphY_)};
    const Vec2 size = {float(bitmap.width + 2), float(bitmap.height + 2)};
    // Rows of the sheet count down from the glyph's top, so its lower left corner has the larger
    // y. Left and top are moved by 1 for the rim.
    const GlyphSpot spot = {Vec2(corner.x, corner.y + size.y) / GLYPH_SHEET_SIZE,
                            Vec2(corner.x + size.x, corner.y) / GLYPH_SHEET_SIZE,
                            float(bitmap.left - 1),
                            float(bitmap.top + 1),
                            size.x,
                            size.y};
    glyphX_ += bitmap.width + 2;
    // A glyph without pixels, such as a space, is stored too and not painted again.
    return glyphs_.emplace(key(), spot).first->second;
}

void Painter::Draw(const TextLayout& text, const Affine& place, Color color) {
    const Vec2 stepX = view_.Step(place.origin, place.x), stepY = view_.Step(place.origin, place.y);
    const Vec2 perUnit(stepX.Length(), stepY.Length());
    if (color.a <= 0 || perUnit.x < 1e-4f || perUnit.y < 1e-4f) return;
    // Upright text, also on its side or its head, is put on whole pixels, letter by letter.
    const auto straight = [](Vec2 step) {
        return std::min(std::abs(step.x), std::abs(step.y)) < 0.001f * step.Length();
    };
    // Needs both axes along the pixel grid and the same scale on both, as the snapped branch
    // divides by perUnit.x alone.
    const bool snaps = straight(stepX) && straight(stepY) && std::abs(perUnit.x / perUnit.y - 1) < 0.001f;
    const Vec2 alongX = stepX / perUnit.x, alongY = stepY / perUnit.y;
    const Vec2 origin = view_.ToPixels(place.origin).xy();
    const Vec2 whole(std::round(origin.x), std::round(origin.y));
    // From the true origin to the nearest whole pixel, in the text's own axes.
    const Vec2 shift(Dot(whole - origin, alongX), Dot(whole - origin, alongY));

    for (const TextLayout::Glyph& glyph : text.Glyphs()) {
        // Larger letters are painted at 400 pixels at most and stretched.
        const float pixels = std::min(glyph.size * std::max(perUnit.x, perUnit.y), 400.0f);
        float painted;
        // A copy, as a later call may empty the table.
        const GlyphSpot spot = FindGlyph(glyph.font, glyph.index, pixels, painted);
        if (spot.width <= 2) continue;
        Vec2 min, max;
        // The nearest rung is at most about 0.55 percent off, so it passes and is drawn pixel for
        // pixel. A coarse rung mostly fails and is scaled below.
        if (snaps && pixels < 400 && std::abs(painted / pixels - 1) < 0.01f) {
            const Vec2 at(std::round(glyph.position.x * perUnit.x), std::round(glyph.position.y * perUnit.y));
            min = (at + shift + Vec2(spot.left, spot.top - spot.height)) / perUnit.x;
            max = min + Vec2(spot.width, spot.height) / perUnit.x;
        } else {
            // Units of the text per painted pixel: a size of 2 painted at 50 pixels gives 0.04.
            const float unit = glyph.size / painted;
            min = glyph.position + Vec2(spot.left, spot.top - spot.height) * unit;
            max = min + Vec2(spot.width, spot.height) * unit;
        }
        // Coloured glyphs keep their own colour and take just the alpha from the call.
        const std::uint32_t packed =
            PackedRgba(glyph.colored ? glyph.color.WithAlpha(glyph.color.a * color.a) : color);
        // After FindGlyph, whose flush would empty the vertices. All letters share one sheet, so a
        // text is usually a single run.
        Vertex* v = Add(Pictured, glyphSheet_.Get(), 4, QUAD_TRIANGLES);
        const Corner corners[] = {{min, spot.lowerLeft},
                                  {{min.x, max.y}, {spot.lowerLeft.x, spot.upperRight.y}},
                                  {max, spot.upperRight},
                                  {{max.x, min.y}, {spot.upperRight.x, spot.lowerLeft.y}}};
        for (const Corner& corner : corners) {
            v->position = place.Point(corner.at);
            v->place = corner.place;
            v->color = packed;
            ++v;
        }
    }
}
