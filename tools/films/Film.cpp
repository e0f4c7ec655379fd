/*
 * Turns an SVG with time expressions into a VP8 film in a WebM file. MakeFilm reads size and
 * length from the first tag; then, for each frame, AtMoment fills in the numbers, Draw renders the
 * text onto one cairo surface, and Camera encodes its pixels. A Camera is used in a fixed order:
 * construct it, call Take with rising numbers, then End. A std::runtime_error on the way leaves
 * MakeFilm with the SVG's path in front.
 */
#include "tools/films/Film.h"

#include "tools/films/Moving.h"

#include <cmath>
#include <fstream>
#include <functional>
#include <iterator>
#include <librsvg/rsvg.h>
#include <memory>
#include <regex>
#include <stdexcept>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

namespace {

constexpr int FRAMES_A_SECOND = 30;

// With std::function as the deleter, lambdas and plain functions such as cairo_destroy fit the
// same type.
template <class T> using Owned = std::unique_ptr<T, std::function<void(T*)>>;

void Need(bool fine, const char* what) {
    if (!fine) throw std::runtime_error(what);
}

class Camera {
public:
    Camera(const std::filesystem::path& path, int width, int height) {
        AVFormatContext* file = nullptr;
        Need(avformat_alloc_output_context2(&file, nullptr, "webm", path.c_str()) >= 0,
             "no film can be written here");
        file_ = {file, [](AVFormatContext* f) {
                     // Closes the output before freeing the context that points to it. avio_closep
                     // accepts a null pb, as there is when the constructor throws before
                     // avio_open.
                     avio_closep(&f->pb);
                     avformat_free_context(f);
                 }};
        const AVCodec* codec = avcodec_find_encoder(AV_CODEC_ID_VP8);
        Need(codec, "nothing here can write VP8");
        encoder_ = {avcodec_alloc_context3(codec), [](AVCodecContext* c) { avcodec_free_context(&c); }};
        encoder_->width = width, encoder_->height = height;
        // One tick is one frame, so a frame's number serves as its time: number 45 stands for 1.5
        // seconds.
        encoder_->time_base = {1, FRAMES_A_SECOND}, encoder_->framerate = {FRAMES_A_SECOND, 1};
        encoder_->pix_fmt = AV_PIX_FMT_YUV420P;
        encoder_->bit_rate = 1'500'000;
        // At most 60 frames, or two seconds, lie between key frames, which limits how much a
        // player must decode to jump to a moment.
        encoder_->gop_size = 2 * FRAMES_A_SECOND;
        encoder_->thread_count = 1; // the same bytes on every machine
        av_opt_set(encoder_->priv_data, "deadline", "good", 0);
        av_opt_set(encoder_->priv_data, "cpu-used", "3", 0);
        Need(avcodec_open2(encoder_.get(), codec, nullptr) == 0, "the film cannot be begun");
        stream_ = avformat_new_stream(file, nullptr);
        stream_->time_base = encoder_->time_base, stream_->avg_frame_rate = encoder_->framerate;
        // The stream needs the opened encoder's parameters before the header is written.
        avcodec_parameters_from_context(stream_->codecpar, encoder_.get());
        // Keeps random and changing data out of the container, to the same end as the single
        // thread.
        file->flags |= AVFMT_FLAG_BITEXACT;
        Need(avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE) >= 0 &&
                 avformat_write_header(file, nullptr) >= 0,
             "the film cannot be written");
        frame_ = {av_frame_alloc(), [](AVFrame* f) { av_frame_free(&f); }};
        frame_->format = encoder_->pix_fmt, frame_->width = width, frame_->height = height;
        av_frame_get_buffer(frame_.get(), 0);
        // Changes the pixel format and not the size. Cairo's ARGB32 lies in memory as blue, green,
        // red, alpha on little-endian machines, hence BGRA.
        converter_ = {sws_getContext(width, height, AV_PIX_FMT_BGRA, width, height, AV_PIX_FMT_YUV420P,
                                     SWS_BILINEAR, nullptr, nullptr, nullptr),
                      sws_freeContext};
    }

    void Take(const std::uint8_t* pixels, int stride, int number) {
        // The encoder may still refer to the buffer of the frame before; this makes sure that
        // overwriting it does no harm there.
        av_frame_make_writable(frame_.get());
        sws_scale(converter_.get(), &pixels, &stride, 0, frame_->height, frame_->data, frame_->linesize);
        frame_->pts = number;
        Write(frame_.get());
    }
    void End() {
        // A null frame makes the encoder give out the packets it still holds, which must be
        // written before the trailer.
        Write(nullptr);
        Need(av_write_trailer(file_.get()) == 0, "the film cannot be ended");
    }

private:
    void Write(const AVFrame* frame) {
        Need(avcodec_send_frame(encoder_.get(), frame) == 0, "a frame cannot be written");
        const Owned<AVPacket> packet(av_packet_alloc(), [](AVPacket* p) { av_packet_free(&p); });
        // A frame may yield no packet or several, so this takes whatever is ready until the
        // encoder has no more to give.
        while (avcodec_receive_packet(encoder_.get(), packet.get()) == 0) {
            packet->duration = 1;
            // The muxer may choose its own time base when it writes the header. WebM normally
            // counts milliseconds, so time 45 becomes 1500.
            av_packet_rescale_ts(packet.get(), encoder_->time_base, stream_->time_base);
            packet->stream_index = stream_->index;
            Need(av_interleaved_write_frame(file_.get(), packet.get()) == 0, "a frame cannot be written");
        }
    }

    Owned<AVFormatContext> file_;
    Owned<AVCodecContext> encoder_;
    Owned<AVFrame> frame_;
    Owned<SwsContext> converter_;
    // Belongs to file_ and is freed with it.
    AVStream* stream_ = nullptr;
};

// Other files are found from where the drawing lies.
void Draw(const std::string& svg, GFile* place, cairo_t* canvas, double width, double height) {
    GError* error = nullptr;
    // The stream reads svg's own memory without a copy, so svg must outlive it, as it does in this
    // call.
    const Owned<GInputStream> stream(
        g_memory_input_stream_new_from_data(svg.data(), gssize(svg.size()), nullptr),
        [](GInputStream* s) { g_object_unref(s); });
    const Owned<RsvgHandle> drawing(
        rsvg_handle_new_from_stream_sync(stream.get(), place, RSVG_HANDLE_FLAGS_NONE, nullptr, &error),
        [](RsvgHandle* h) {
            if (h) {
                g_object_unref(h);
            }
        });
    const RsvgRectangle area = {0, 0, width, height};
    if (drawing && rsvg_handle_render_document(drawing.get(), canvas, &area, &error)) return;
    // Copied first, because g_clear_error frees the message.
    const std::string text = error ? error->message : "cannot be drawn";
    g_clear_error(&error);
    throw std::runtime_error(text);
}

} // namespace

void MakeFilm(const std::filesystem::path& svg, const std::filesystem::path& film) try {
    std::ifstream stream(svg, std::ios::binary);
    Need(bool(stream), "cannot be read");
    const std::string text{std::istreambuf_iterator<char>(stream), {}};
    const auto number = [&](const char* attribute) {
        std::smatch found;
        // The \\s before the name keeps width from matching inside stroke-width. Only digits and
        // dots may stand between the quotes, so 640px or 100% counts as missing.
        const std::regex pattern(std::string("<svg[^>]*\\s") + attribute + "=[\"']([\\d.]+)[\"']");
        if (!std::regex_search(text, found, pattern))
            throw std::runtime_error(std::string("the first tag needs ") + attribute);
        return std::stod(found[1]);
    };
    // Films have an even number of pixels on each side.
    const int width = int(number("width")) / 2 * 2, height = int(number("height")) / 2 * 2;
    // Rounds to whole frames: 2.5 seconds give 75, while 0.01 gives 0 and is refused below.
    const int frames = int(std::lround(number("data-seconds") * FRAMES_A_SECOND));
    Need(width > 0 && height > 0 && frames > 0, "shows nothing");

    const Owned<GFile> place(g_file_new_for_path(std::filesystem::absolute(svg).c_str()),
                             [](GFile* f) { g_object_unref(f); });
    const Owned<cairo_surface_t> surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height),
                                         cairo_surface_destroy);
    const Owned<cairo_t> canvas(cairo_create(surface.get()), cairo_destroy);
    std::filesystem::create_directories(film.parent_path());
    Camera camera(film, width, height);
    for (int i = 0; i < frames; ++i) {
        // The time comes from the frame's number and not from a running sum, so rounding errors do
        // not build up. A film of 6 seconds ends with frame 179, at about 5.967.
        Draw(AtMoment(text, double(i) / FRAMES_A_SECOND), place.get(), canvas.get(), width, height);
        // Cairo may hold drawing back, and the next line reads the pixels directly.
        cairo_surface_flush(surface.get());
        camera.Take(cairo_image_surface_get_data(surface.get()),
                    cairo_image_surface_get_stride(surface.get()), i);
    }
    camera.End();
} catch (const std::runtime_error& error) {
    throw std::runtime_error(svg.string() + ": error: " + error.what());
}
