/*
 * Draws meshes and quads with OpenGL ES 3 and remembers in s_state what the context has been told,
 * to save calls. IsReady comes first and starts that state anew for a new context. SetTarget and
 * SetView begin a picture, SetLighting may follow, and UsePass then finds or builds the program
 * for a pass and gives it its values. SetWorld needs the program that UsePass chose; Draw, or
 * DrawQuads after LoadQuads, comes last.
 */
#include "engine/graphics/Gpu.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <cstring>
#include <map>

#include <GLES3/gl3.h>

#include "engine/graphics/ShaderRecipe.h"
#include "engine/log/Log.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

constexpr GLenum kMaxAnisotropy = 0x84FE, kMostAnisotropy = 0x84FF;  // of the extension that all have

struct Uniform {
    int id;
    GLint location;
    GLenum type;
    int floats;  ///< of one element; 0 for textures
    int count;
    int unit;
};

/// The values that the drawing code sets itself.
enum Own {
    kWorld,
    kViewProjection,
    kCameraPosition,
    kLightDirection,
    kLightColor,
    kAmbientColor,
    kGround,
    kSeconds,
    kFog,
    kFogColor,
    kOwnCount
};
// In the order of Own, since ReadUniforms goes through both with one index.
constexpr const char* kOwnNames[] = {"World",      "ViewProjection", "CameraPosition", "LightDirection",
                                     "LightColor", "AmbientColor",   "Ground",         "Seconds",
                                     "Fog",        "FogColor"};

struct Program {
    GLuint name = 0;  ///< 0 where it doesn't compile
    std::vector<Uniform> uniforms;
    GLint own[kOwnCount];
    // Values stay in a program while others are in use, so these tell which programs have old
    // ones. The numbers in State are at least 1 once something is set, so 0 means told nothing
    // yet.
    int view = 0, lighting = 0;  ///< the numbers of the last ones that it was told about
};

struct State {
    int context = 0;
    std::map<std::string, Program> programs;                            ///< by their sources
    // Points into programs, whose entries a map never moves. Passes with the same sources share
    // one entry there.
    std::map<std::pair<const ShaderPass*, unsigned>, Program*> passes;  ///< with the keywords that are on
    GLuint white = 0;
    float mostAnisotropy = 0;
    GLuint quadArray = 0, quadBuffer = 0, quadIndices = 0;
    std::size_t quadRoom = 0;

    Gpu::View view;
    Gpu::Lighting lighting;
    int viewNumber = 0, lightingNumber = 0;
    GLuint target = 0, targetDepth = 0;  ///< the textures that are drawn to
    Program* program = nullptr;
    // Addresses are compared, not contents, so a new target, view or lighting empties it to have
    // the values read again.
    struct Used {
        const ShaderPass* pass = nullptr;
        const Material* material = nullptr;
        const PropertySheet* block = nullptr;
        const Texture* main = nullptr;
        friend bool operator==(const Used&, const Used&) = default;
    } used;  ///< by the last draw, none after a new view
};
State s_state;
Gpu::Counts s_counts;

// A failure isn't checked here: it makes the linking in Build fail, which then logs the reason.
GLuint Compile(GLenum kind, const std::string& source) {
    GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    return shader;
}

// Turns "SOFT STEPS=4" into "#define SOFT" and "#define STEPS 4", below the version, which GLSL
// wants first.
std::string Head(const std::string& defines, const char* common) {
    std::string head = "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2D;\n";
    for (std::size_t at = 0; at < defines.size();) {
        std::size_t end = std::min(defines.find(' ', at), defines.size());
        std::string word = defines.substr(at, end - at);
        if (std::size_t equals = word.find('='); equals != std::string::npos) word[equals] = ' ';
        if (!word.empty()) head += "#define " + word + "\n";
        at = end + 1;
    }
    return head + common;
}

int Floats(GLenum type) {
    switch (type) {
        case GL_FLOAT:
            return 1;
        case GL_FLOAT_VEC2:
            return 2;
        case GL_FLOAT_VEC3:
            return 3;
        case GL_FLOAT_VEC4:
            return 4;
        case GL_FLOAT_MAT4:
            return 16;
        default:
            return 0;
    }
}

void ReadUniforms(Program& program) {
    // A name that the program doesn't use gives -1, which glUniform calls ignore, so the code that
    // sets these needs no check.
    for (int own = 0; own < kOwnCount; ++own) program.own[own] = glGetUniformLocation(program.name, kOwnNames[own]);
    GLint total = 0;
    glGetProgramiv(program.name, GL_ACTIVE_UNIFORMS, &total);
    int unit = 0;
    for (GLuint i = 0; i < static_cast<GLuint>(total); ++i) {
        char name[128];
        GLint count = 0;
        GLenum type = 0;
        glGetActiveUniform(program.name, i, sizeof name, nullptr, &count, &type, name);
        // An array comes as "Name[0]", while its id is made from the bare name.
        if (char* bracket = std::strchr(name, '[')) *bracket = 0;
        if (std::find_if(std::begin(kOwnNames), std::end(kOwnNames),
                         [&](const char* own) { return std::strcmp(own, name) == 0; }) != std::end(kOwnNames))
            continue;
        Uniform uniform{
            PropertyId(name).Number(), glGetUniformLocation(program.name, name), type, Floats(type), count, 0};
        if (type == GL_SAMPLER_2D) {
            // Units count up from 0 in each program. glUniform1i acts on the program in use, which
            // is why Build calls glUseProgram first.
            uniform.unit = unit++;
            glUniform1i(uniform.location, uniform.unit);
        }
        program.uniforms.push_back(uniform);
    }
}

void Build(Program& program, const std::string& vertexSource, const std::string& fragmentSource) {
    GLuint vertex = Compile(GL_VERTEX_SHADER, vertexSource);
    GLuint fragment = Compile(GL_FRAGMENT_SHADER, fragmentSource);
    program.name = glCreateProgram();
    glAttachShader(program.name, vertex);
    glAttachShader(program.name, fragment);
    glLinkProgram(program.name);
    GLint linked = 0;
    glGetProgramiv(program.name, GL_LINK_STATUS, &linked);
    if (linked) {
        glUseProgram(program.name);
        // The program in use has changed behind the back of UsePass, which must now choose its own
        // again.
        s_state.program = nullptr;
        ReadUniforms(program);
    } else {
        char text[3][1024] = {};
        glGetShaderInfoLog(vertex, sizeof text[0], nullptr, text[0]);
        glGetShaderInfoLog(fragment, sizeof text[1], nullptr, text[1]);
        glGetProgramInfoLog(program.name, sizeof text[2], nullptr, text[2]);
        Log::Error(std::string("a program can't be built: ") + text[0] + text[1] + text[2]);
        // The entry stays in the map with the name 0, so a broken program is neither built nor
        // logged again.
        glDeleteProgram(std::exchange(program.name, 0));
    }
    glDeleteShader(vertex);
    glDeleteShader(fragment);
}

// From the nearest to the most general; null where none has it, for which Bind takes the white
// texture.
Texture* FindTexture(int id, const Material& material, const PropertySheet* block) {
    if (Texture* texture = block ? block->GetTexture(id) : nullptr) return texture;
    if (Texture* texture = material.GetTexture(id)) return texture;
    return Shader::Globals().GetTexture(id);
}

// The two highest bits, so bits 0 to 29 are left for keywords: a recipe can have 30 at most.
constexpr unsigned kFogSwitch = 1u << 31, kMaskSwitch = 1u << 30;

/// A bit for each keyword of the recipe that is on, one where there is fog, and one for a mask.
unsigned Switches(const ShaderRecipe& recipe, const ShaderPass& pass, const Material& material,
                  const PropertySheet* block) {
    // With fog, and the first and third keyword on, this gives 0x80000005. Fog counts just for
    // passes that fade, so others don't get a second program.
    unsigned bits = pass.fades && s_state.view.fog ? kFogSwitch : 0;
    if (std::ranges::any_of(pass.masks, [&](PropertyId id) { return FindTexture(id.Number(), material, block); }))
        bits |= kMaskSwitch;
    for (std::size_t i = 0; i < recipe.keywords.size(); ++i)
        if (material.IsKeywordEnabled(recipe.keywords[i])) bits |= 1u << i;
    return bits;
}

Program& FindProgram(const ShaderRecipe& recipe, const ShaderPass& pass, unsigned switches) {
    // Two steps: pass and switches lead straight to a known program; otherwise the sources are put
    // together and looked up, and compiled just when they are new. Broken ones are found here too,
    // with the name 0.
    Program*& known = s_state.passes[{&pass, switches}];
    if (known) return *known;
    std::string defines = pass.defines;
    for (std::size_t i = 0; i < recipe.keywords.size(); ++i)
        if (switches >> i & 1) defines += " " + recipe.keywords[i];
    // Blends other than None and Alpha get GLEAM besides FOG, so that the shader can tell them
    // apart.
    if (switches & kFogSwitch)
        defines += pass.blend == Blend::None || pass.blend == Blend::Alpha ? " FOG" : " FOG GLEAM";
    if (switches & kMaskSwitch) defines += " MASKED";
    std::string vertex = Head(defines, kVertexHead) + pass.vertex;
    std::string fragment = Head(defines, kFragmentHead) + pass.fragment;
    auto [found, isNew] = s_state.programs.try_emplace(vertex + fragment);
    if (isNew) Build(found->second, vertex, fragment);
    known = &found->second;
    return *known;
}

/// The first sheet that knows the value wins.
std::span<const float> FindNumbers(int id, const ShaderRecipe& recipe, const Material& material,
                                   const PropertySheet* block) {
    std::span<const float> numbers;
    if (block) numbers = block->Numbers(id);
    if (numbers.empty()) numbers = material.Numbers(id);
    if (numbers.empty()) numbers = Shader::Globals().Numbers(id);
    if (numbers.empty()) numbers = recipe.defaults.AnyNumbers(id);
    return numbers;
}

void SetNumbers(const Uniform& uniform, std::span<const float> numbers) {
    // Three elements of a vec4 want 12 floats; from a sheet with 4 numbers the other 8 become 0.
    // Numbers beyond those wanted are left out, since count limits what is read.
    auto wanted = static_cast<std::size_t>(uniform.floats) * static_cast<std::size_t>(uniform.count);
    const float* data = numbers.data();
    static std::vector<float>& padded = *new std::vector<float>;
    if (numbers.size() < wanted) {  // what isn't there reads as 0, not as another material's
        padded.assign(numbers.begin(), numbers.end());
        padded.resize(wanted);
        data = padded.data();
    }
    auto count = static_cast<GLsizei>(uniform.count);
    switch (uniform.type) {
        case GL_FLOAT:
            return glUniform1fv(uniform.location, count, data);
        case GL_FLOAT_VEC2:
            return glUniform2fv(uniform.location, count, data);
        case GL_FLOAT_VEC3:
            return glUniform3fv(uniform.location, count, data);
        case GL_FLOAT_VEC4:
            return glUniform4fv(uniform.location, count, data);
        case GL_FLOAT_MAT4:
            return glUniformMatrix4fv(uniform.location, count, GL_FALSE, data);
        default:
            return;
    }
}

void Prepare(const ShaderPass& pass) {
    if (pass.blend == Blend::None) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        GLenum from = pass.blend == Blend::Premultiplied ? GL_ONE : GL_SRC_ALPHA;
        // For Alpha over a target alpha of 0.5, a source alpha of 0.5 gives 0.5 + 0.5 * 0.5 =
        // 0.75; with GL_SRC_ALPHA for the alpha too it would be 0.5. Add leaves the target's alpha
        // as it is.
        GLenum to = pass.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA;
        // Pictures that are shown again later need a true alpha.
        glBlendFuncSeparate(from, to, pass.blend == Blend::Add ? GL_ZERO : GL_ONE, to);
    }
    if (pass.cull == Cull::None) {
        glDisable(GL_CULL_FACE);
    } else {
        glEnable(GL_CULL_FACE);
        glCullFace(pass.cull == Cull::Back ? GL_BACK : GL_FRONT);
    }
    if (pass.depthTest) {
        glEnable(GL_DEPTH_TEST);
        // Behind draws where something nearer lies already. The others pass at equal depth too, so
        // several passes can draw the same mesh.
        glDepthFunc(pass.where == ShaderPass::Where::Behind ? GL_GREATER : GL_LEQUAL);
    } else {
        glDisable(GL_DEPTH_TEST);
    }
    glDepthMask(pass.depthWrite);
    // The highest bit notes what can be seen of something, the others what was drawn once.
    constexpr GLuint kNote = 0x80, kOnce = 0x7F;
    switch (pass.where) {
        case ShaderPass::Where::All:
            return glDisable(GL_STENCIL_TEST);
        case ShaderPass::Where::Once:
            // The first triangle on a pixel finds 0 and counts it to 1, so later ones there are
            // turned away until the stencil is cleared.
            glStencilFunc(GL_EQUAL, 0, kOnce);
            glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
            break;
        case ShaderPass::Where::Marked:
            // Sets the note where the depth test passes too, thus where the thing can be seen.
            glStencilFunc(GL_ALWAYS, kNote, kNote);
            glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
            break;
        case ShaderPass::Where::Behind:
            // Draws where the note is missing. The reference is 0, so GL_REPLACE would write 0;
            // inverting sets the note, and a pixel is drawn once.
            glStencilFunc(GL_EQUAL, 0, kNote);
            glStencilOp(GL_KEEP, GL_KEEP, GL_INVERT);
            break;
    }
    glEnable(GL_STENCIL_TEST);
    // Each use writes its own bits, so counting doesn't touch the note.
    glStencilMask(pass.where == ShaderPass::Where::Once ? kOnce : kNote);
}

void SetVector(GLint location, Vector3 v) {
    glUniform3f(location, v.x, v.y, v.z);
}

// The program must be in use, since glUniform acts on that. A program that already knows this view
// is left alone.
void TellView(Program& program) {
    if (program.view == s_state.viewNumber) return;
    program.view = s_state.viewNumber;
    const Gpu::View& view = s_state.view;
    glUniformMatrix4fv(program.own[kViewProjection], 1, GL_FALSE, view.worldToClip.m);
    SetVector(program.own[kCameraPosition], view.position);
    glUniform4f(program.own[kSeconds], view.seconds, std::sin(view.seconds), std::cos(view.seconds), 0);
    if (view.fog) glUniform4fv(program.own[kFog], 1, &view.fog->x);
    glUniform3fv(program.own[kFogColor], 1, &view.fogColor.r);
}

void TellLighting(Program& program) {
    if (program.lighting == s_state.lightingNumber) return;
    program.lighting = s_state.lightingNumber;
    const Gpu::Lighting& lighting = s_state.lighting;
    SetVector(program.own[kLightDirection], lighting.direction);
    glUniform3fv(program.own[kLightColor], 1, &lighting.light.r);
    float ambient[9];
    // glUniform3fv wants nine floats without gaps, so just red, green and blue of each colour are
    // taken.
    for (int i = 0; i < 3; ++i) std::memcpy(ambient + i * 3, &lighting.ambient[i].r, 3 * sizeof(float));
    glUniform3fv(program.own[kAmbientColor], 3, ambient);
}

}  // namespace

Gpu::Counts& Gpu::GetCounts() {
    return s_counts;
}

bool Gpu::IsReady() {
    int context = Window::Context();
    if (context == 0) return false;
    if (context == s_state.context) return true;
    s_state = {};  // names of an earlier context mean nothing now
    s_state.context = context;
    glFrontFace(GL_CW);
    // What meshes without normals, colours or numbers for their parts have instead.
    glVertexAttrib3f(1, 0, 1, 0);
    glVertexAttrib4f(3, 1, 1, 1, 1);
    glVertexAttrib4f(6, -1, -1, 0, 0);
    glGetFloatv(kMostAnisotropy, &s_state.mostAnisotropy);
    glGetError();  // where there is no such thing
    constexpr unsigned char kWhitePixel[] = {255, 255, 255, 255};
    glGenTextures(1, &s_state.white);
    glBindTexture(GL_TEXTURE_2D, s_state.white);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, kWhitePixel);
    // The default filter needs mipmaps, and without them the texture would be incomplete and read
    // as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    return true;
}

// Tries the bare pass and then each switch alone, not their combinations: with fog, a mask and 3
// keywords that is 6 programs for a pass. They stay in the maps for drawing. Without a context
// nothing can be tried, and the answer is true.
bool Gpu::Compiles(const ShaderRecipe& recipe) {
    if (!IsReady()) return true;
    return std::all_of(recipe.passes.begin(), recipe.passes.end(), [&](const ShaderPass& pass) {
        if (!FindProgram(recipe, pass, 0).name) return false;
        if (pass.fades && !FindProgram(recipe, pass, kFogSwitch).name) return false;
        if (!pass.masks.empty() && !FindProgram(recipe, pass, kMaskSwitch).name) return false;
        for (std::size_t i = 0; i < recipe.keywords.size(); ++i)
            if (!FindProgram(recipe, pass, 1u << i).name) return false;
        return true;
    });
}

unsigned Gpu::Frame(RenderTexture* color, RenderTexture* depthFrom) {
    s_state.targetDepth = 0;
    // 0 is the window's own framebuffer, and also the answer when the texture can't be created.
    if (!color || !color->Create()) return 0;
    if (depthFrom && depthFrom->lender_) depthFrom = depthFrom->lender_.Get();
    bool lends = depthFrom && depthFrom != color && depthFrom->Create();
    glBindFramebuffer(GL_FRAMEBUFFER, color->frame_);
    // Its own depth is still attached. lendsDepth_ remembers a borrowed one, so that the next call
    // without a lender puts its own back.
    if (!lends && !color->lendsDepth_) return color->frame_;
    color->lendsDepth_ = lends;
    // Bind must know this texture, since it can't be read while it serves as depth.
    if (lends && depthFrom->format_ == RenderTextureFormat::Depth) s_state.targetDepth = depthFrom->color_;
    constexpr GLenum kDepth = GL_DEPTH_STENCIL_ATTACHMENT;
    if (lends && depthFrom->format_ == RenderTextureFormat::Depth)
        glFramebufferTexture2D(GL_FRAMEBUFFER, kDepth, GL_TEXTURE_2D, depthFrom->color_, 0);
    else
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, kDepth, GL_RENDERBUFFER, lends ? depthFrom->depth_ : color->depth_);
    return color->frame_;
}

void Gpu::SetTarget(RenderTexture* color, RenderTexture* depthFrom, Rect pixels) {
    glBindFramebuffer(GL_FRAMEBUFFER, Frame(color, depthFrom));
    s_state.target = color ? color->color_ : 0;
    s_state.used = {};
    auto round = [](float value) { return static_cast<GLint>(std::lround(value)); };
    // Edges are rounded, not sizes, so neighbours meet without a gap: from 0.4 to 10.6 becomes 0
    // to 11, and the next one starts at 11.
    GLint x = round(pixels.x), y = round(pixels.y);
    glViewport(x, y, round(pixels.XMax()) - x, round(pixels.YMax()) - y);
    glScissor(x, y, round(pixels.XMax()) - x, round(pixels.YMax()) - y);
    // Keeps Clear inside the rectangle, which the viewport alone wouldn't do.
    glEnable(GL_SCISSOR_TEST);
}

void Gpu::Clear(const Color* color, bool depth) {
    GLbitfield parts = 0;
    if (color) {
        glClearColor(color->r, color->g, color->b, color->a);
        parts |= GL_COLOR_BUFFER_BIT;
    }
    if (depth) {
        // glClear keeps to the write masks, which Prepare may have left closed or partly open.
        glDepthMask(GL_TRUE);
        glStencilMask(0xFF);
        parts |= GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
    }
    if (parts) glClear(parts);
}

void Gpu::SetView(const View& view) {
    s_state.view = view;
    ++s_state.viewNumber;
    s_state.used = {};
    // Lighting goes back to the default, so SetLighting has to come after SetView.
    SetLighting({});
}

void Gpu::SetLighting(const Lighting& lighting) {
    // The first call must go through even with default values: at number 0 programs would take
    // themselves for told.
    if (lighting == s_state.lighting && s_state.lightingNumber) return;
    s_state.lighting = lighting;
    ++s_state.lightingNumber;
    s_state.used = {};
}

void Gpu::Bind(int unit, Texture* texture) {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    unsigned name = texture ? texture->Ready() : 0;
    if (!name || name == s_state.target || name == s_state.targetDepth) {  // what is drawn to can't be read
        glBindTexture(GL_TEXTURE_2D, s_state.white);
        return;
    }
    glBindTexture(GL_TEXTURE_2D, name);
    // Files and scripts may have put any number into these.
    unsigned filter = static_cast<unsigned>(texture->filterMode) % 3,
             wrap = static_cast<unsigned>(texture->wrapMode) % 3;
    int aniso = std::clamp(texture->anisoLevel, 1, 16);
    // One number for all settings: filter 1, wrap 2, mipmaps and anisotropy 4 give 1 + 8 + 16 +
    // 128 = 153. Filter and wrap come to 10 at most, so they don't reach into the 16 for mipmaps.
    int sampling = static_cast<int>(filter + wrap * 4) + texture->mipmaps_ * 16 + aniso * 32;
    if (sampling == texture->sampling_) return;
    texture->sampling_ = sampling;
    constexpr GLint kPlain[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR},
                    kWrap[] = {GL_REPEAT, GL_CLAMP_TO_EDGE, GL_MIRRORED_REPEAT};
    constexpr GLint kLevels[] = {GL_NEAREST_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_LINEAR};
    // A mipmap filter on a texture without mipmaps would make it incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, (texture->mipmaps_ ? kLevels : kPlain)[filter]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, kPlain[filter]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, kWrap[wrap]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, kWrap[wrap]);
    if (s_state.mostAnisotropy > 1)
        glTexParameterf(GL_TEXTURE_2D, kMaxAnisotropy, std::min(static_cast<float>(aniso), s_state.mostAnisotropy));
}

// False where the program can't be built; then SetWorld and Draw must not follow.
bool Gpu::UsePass(const ShaderRecipe& recipe, const ShaderPass& pass, const Material& material,
                  const PropertySheet* block, Texture* main) {
    State::Used used{&pass, &material, block, main};
    if (used == s_state.used) return true;
    Program& program = FindProgram(recipe, pass, Switches(recipe, pass, material, block));
    if (!program.name) return false;
    if (s_state.program != &program) {
        glUseProgram(program.name);
        s_state.program = &program;
    }
    Prepare(pass);
    TellView(program);
    TellLighting(program);
    // main stands in for this one texture, ahead of the block and the material.
    static const int mainTexture = PropertyId("_MainTex").Number();
    for (const Uniform& uniform : program.uniforms) {
        if (uniform.floats > 0)
            SetNumbers(uniform, FindNumbers(uniform.id, recipe, material, block));
        else
            Bind(uniform.unit, main && uniform.id == mainTexture ? main : FindTexture(uniform.id, material, block));
    }
    // Noted last, so a pass that failed isn't taken for one in use.
    s_state.used = used;
    return true;
}

void Gpu::SetWorld(const Matrix4x4& world, float ground) {
    glUniformMatrix4fv(s_state.program->own[kWorld], 1, GL_FALSE, world.m);
    glUniform1f(s_state.program->own[kGround], ground);
    const float* m = world.m;
    // The sign of the determinant. A scale of -1 along x gives -1: the triangles then turn the
    // other way round, and without the switch culling would remove the wrong sides.
    bool mirrored = Dot(Cross({m[0], m[1], m[2]}, {m[4], m[5], m[6]}), {m[8], m[9], m[10]}) < 0;
    glFrontFace(mirrored ? GL_CCW : GL_CW);
}

void Gpu::Draw(Mesh& mesh) {
    const int corners = mesh.Bind();
    if (corners == 0) return;
    glDrawElements(GL_TRIANGLES, corners, GL_UNSIGNED_INT, nullptr);
    ++s_counts.drawCalls;
    s_counts.triangles += corners / 3;
}

// Four corners make a quad. DrawQuads may then draw parts of what was loaded, until the next load
// replaces it.
void Gpu::LoadQuads(std::span<const QuadVertex> corners) {
    if (!s_state.quadArray) {
        glGenVertexArrays(1, &s_state.quadArray);
        glGenBuffers(1, &s_state.quadBuffer);
        glGenBuffers(1, &s_state.quadIndices);
        glBindVertexArray(s_state.quadArray);
        glBindBuffer(GL_ARRAY_BUFFER, s_state.quadBuffer);
        constexpr GLsizei kStride = sizeof(QuadVertex);
        auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, kStride, at(offsetof(QuadVertex, position)));
        glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, kStride, at(offsetof(QuadVertex, uv)));
        glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(QuadVertex, color)));
        glVertexAttribPointer(5, 1, GL_FLOAT, GL_FALSE, kStride, at(offsetof(QuadVertex, custom)));
        for (GLuint location : {0u, 3u, 4u, 5u}) glEnableVertexAttribArray(location);
    }
    glBindVertexArray(s_state.quadArray);
    glBindBuffer(GL_ARRAY_BUFFER, s_state.quadBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size_bytes()), corners.data(), GL_STREAM_DRAW);
    std::size_t quads = corners.size() / 4;
    if (quads <= s_state.quadRoom) return;
    // Twice the need, so growing is rare: 300 quads make room for 1024, 2000 for 4000. The indices
    // don't depend on the corners, so they serve later loads as well.
    s_state.quadRoom = std::max<std::size_t>(quads * 2, 1024);
    std::vector<std::uint32_t> indices;
    indices.reserve(s_state.quadRoom * 6);
    // Two triangles for a quad: the second quad gets 4, 5, 6 and 4, 6, 7.
    for (std::uint32_t first = 0; first < s_state.quadRoom * 4; first += 4)
        for (std::uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, s_state.quadIndices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

void Gpu::DrawQuads(std::size_t first, std::size_t count) {
    glBindVertexArray(s_state.quadArray);
    // A quad has 6 indices of 4 bytes, hence 24: with first at 10 it starts at byte 240.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 24));
    ++s_counts.drawCalls;
    s_counts.triangles += static_cast<int>(count * 2);
}

// Reads from the framebuffer that is bound. OpenGL gives the bottom row first, and into needs room
// for width times height pixels.
void Gpu::Read(Rect pixels, Color32* into) {
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(static_cast<GLint>(pixels.x), static_cast<GLint>(pixels.y), static_cast<GLsizei>(pixels.width),
                 static_cast<GLsizei>(pixels.height), GL_RGBA, GL_UNSIGNED_BYTE, into);
}

void Gpu::Copy(RenderTexture* from, Rect a, RenderTexture* to, Rect b) {
    // Both are fetched before the bindings below, since Frame binds to GL_FRAMEBUFFER, which
    // stands for reading and drawing at once.
    unsigned source = Frame(from, nullptr), target = Frame(to, nullptr);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
    // A blit keeps to the scissor, which could cut it; SetTarget turns it on again.
    glDisable(GL_SCISSOR_TEST);
    auto at = [](float value) { return static_cast<GLint>(std::lround(value)); };
    glBlitFramebuffer(at(a.x), at(a.y), at(a.XMax()), at(a.YMax()), at(b.x), at(b.y), at(b.XMax()), at(b.YMax()),
                      GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
}

}  // namespace engine
