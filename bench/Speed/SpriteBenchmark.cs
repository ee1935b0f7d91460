/*
 * Puts the engine's cost for many moving sprites in relation to that of bare OpenGL calls. Run
 * prepares both ways on one offscreen screen and has their frames measured alternately. Both move
 * the same position and speed arrays, so each continues where the other stopped. The engine then
 * copies the positions into its scene objects, while the minimal drawer turns them into corners.
 * Camera, pivot and shader are matched so that a position means the same pixel in both.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Silk.NET.OpenGL;
using Texture = Lampwarren.Engine.Drawing.Texture;

namespace Lampwarren.Bench.Speed;

/// <summary>"MovingSprites [FRAMES]" compares 10,000 moving sprites of the engine with a minimal loop that fills one buffer and draws it.</summary>
[Command("MovingSprites")]
public static unsafe class SpriteBenchmark
{
    private const int SpriteCount = 10_000;
    private const float SpriteSizePx = 32;

    public static void Run(string[] args)
    {
        // The screen has to come first, because the minimal drawer calls OpenGL in its
        // constructor.
        using var screen = new Offscreen();
        var (positions, speeds) = ChoosePositionsAndSpeeds();
        var sprites = AddSprites(positions);
        var texture = MakeDisc();
        var bare = new MinimalSpriteDrawer(texture);
        void MoveAndDraw()
        {
            MoveSprites(positions, speeds);
            for (var i = 0; i < SpriteCount; i++) sprites[i].Position = positions[i];
            screen.DrawFrame();
        }
        void MoveAndDrawBare()
        {
            MoveSprites(positions, speeds);
            bare.Draw(positions);
            screen.Context.ShowFrame();
            // Waiting here makes the measured time include the drawing, not just the handing over
            // of commands.
            screen.Renderer.WaitUntilDrawn();
        }
        // Without an argument it asks for 200 frames. An argument that isn't a whole number
        // throws.
        var times = Offscreen.MeasureFramesAlternately(args.Length > 0 ? int.Parse(args[0]) : 200, MoveAndDraw, MoveAndDrawBare);
        // The results come in the order in which the two actions were passed.
        var (engine, minimal) = (times[0], times[1]);
        Console.WriteLine($"engine       {engine}, {screen.Renderer.DrawCallCount} draw calls");
        Console.WriteLine($"minimal loop {minimal}");
        // Above 1 the engine is slower: 2.3 ms against 2.0 ms gives 1.15.
        Console.WriteLine($"ratio: least {engine.ShortestMs / minimal.ShortestMs:0.00}, median {engine.MedianMs / minimal.MedianMs:0.00} (at most 1.15)");
    }

    private static (Vector2[] Positions, Vector2[] Speeds) ChoosePositionsAndSpeeds()
    {
        // The fixed seed gives each run the same start, so that runs can be compared.
        var random = new Random(1);
        var positions = new Vector2[SpriteCount];
        var speeds = new Vector2[SpriteCount];
        for (var i = 0; i < SpriteCount; i++)
        {
            // A position is the corner with the smallest X and Y, so the sprite's size is taken
            // off the range to keep all of it on the screen.
            positions[i] = new Vector2(random.NextSingle() * (Offscreen.WidthPx - SpriteSizePx), random.NextSingle() * (Offscreen.HeightPx - SpriteSizePx));
            // Each axis gets a speed from -2 up to almost 2 pixels a frame.
            speeds[i] = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 4;
        }
        return (positions, speeds);
    }

    /// <summary>Moves all sprites by one frame. They bounce off the edges of the screen.</summary>
    private static void MoveSprites(Vector2[] positions, Vector2[] speeds)
    {
        for (var i = 0; i < SpriteCount; i++)
        {
            // Vector2 is a struct, so without ref the changes would be lost in copies.
            ref var position = ref positions[i];
            ref var speed = ref speeds[i];
            position += speed;
            // A sprite may overshoot by one step, and the reversed speed takes it back in the
            // next: from 0.5 at speed -2 it goes to -1.5, turns, and returns to 0.5.
            if (position.X < 0 || position.X > Offscreen.WidthPx - SpriteSizePx) speed.X = -speed.X;
            if (position.Y < 0 || position.Y > Offscreen.HeightPx - SpriteSizePx) speed.Y = -speed.Y;
        }
    }

    private static Texture MakeDisc()
    {
        var texture = new Texture(32, 32, "disc");
        for (var y = 0; y < 32; y++)
            for (var x = 0; x < 32; x++)
            {
                // 15.5 is the middle between pixels 0 and 31. With a radius of 15 the outermost
                // rows and columns stay transparent.
                var isInside = Vector2.Distance(new Vector2(x, y), new Vector2(15.5f)) < 15;
                // The largest value is 31 * 8 = 248, which still fits a byte.
                texture[x, y] = new Pixel((byte)(x * 8), (byte)(y * 8), 128, isInside ? (byte)255 : (byte)0);
            }
        return texture;
    }

    private static SceneObject[] AddSprites(Vector2[] positions)
    {
        var camera = new SceneObject("camera", SceneTree.SceneRoot) { Position = new Vector2(Offscreen.WidthPx, Offscreen.HeightPx) / 2 };
        // Half the height in pixels, together with one pixel per unit below, makes a world unit
        // one screen pixel. The camera stands in the middle, so (0, 0) is a corner of the screen.
        camera.Add<Camera>(c => c.ViewHalfHeight = Offscreen.HeightPx / 2f);
        // The zero pivot puts the position at a corner of the sprite, as in the minimal drawer.
        // All objects share this one sprite.
        var sprite = new Sprite("disc", MakeDisc(), relativePivot: default, pixelsPerUnit: 1);
        var objects = new SceneObject[SpriteCount];
        for (var i = 0; i < SpriteCount; i++)
        {
            objects[i] = new SceneObject("sprite", SceneTree.SceneRoot) { Position = positions[i] };
            objects[i].Add<SpriteView>(v => v.Sprite = sprite);
        }
        return objects;
    }

    /// <summary>Draws the same sprites with as little code as possible. It copies all corners into one buffer, and draws that with a single call.</summary>
    private sealed class MinimalSpriteDrawer
    {
        /// <summary>
        /// Maps pixels to OpenGL's range from -1 to 1: x = 0 gives -1, 375 gives 0 and 750 gives 1.
        /// The two divisors are half the screen's size and must change with it.
        /// </summary>
        private const string VertexShader = """
            #version 330 core
            layout(location = 0) in vec2 position;
            layout(location = 1) in vec2 uv0;
            layout(location = 2) in vec4 color0;
            out vec2 uv;
            out vec4 color;
            void main() {
                gl_Position = vec4(position / vec2(375.0, 667.0) - 1.0, 0.0, 1.0);
                uv = uv0;
                color = color0;
            }
            """;

        /// <summary>
        /// Multiplies the colour by its alpha before output. The sampler is never set, so it keeps
        /// its default, texture unit 0, which Draw activates.
        /// </summary>
        private const string PixelShader = """
            #version 330 core
            in vec2 uv;
            in vec4 color;
            out vec4 result;
            uniform sampler2D picture;
            void main() {
                vec4 c = texture(picture, uv) * color;
                result = vec4(c.rgb * c.a, c.a);
            }
            """;

        private readonly GL gl = GL.GetApi(GlContext.FindFunction);
        /// <summary>
        /// Reused for each frame, so that drawing allocates no new array.
        /// </summary>
        private readonly Corner[] corners = new Corner[SpriteCount * 4];
        private readonly uint program, vertexArray, vertexBuffer, texture;

        public MinimalSpriteDrawer(Texture picture)
        {
            program = gl.CreateProgram();
            foreach (var (type, text) in new[] { (ShaderType.VertexShader, VertexShader), (ShaderType.FragmentShader, PixelShader) })
            {
                var shader = gl.CreateShader(type);
                gl.ShaderSource(shader, text);
                gl.CompileShader(shader);
                gl.AttachShader(program, shader);
            }
            gl.LinkProgram(program);
            texture = gl.GenTexture();
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture2D, texture);
            // OpenGL's default filter for shrinking expects mipmaps. Only level 0 is uploaded, so
            // the texture would be incomplete without this line.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
            // Pinned because OpenGL reads from the raw pointer. The size of 32 × 32 given to the
            // upload must match the picture.
            fixed (byte* bytes = picture.Bytes)
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, 32, 32, 0, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte, bytes);

            // Each corner consists of its position, its place in the texture, and its colour: 2, 2 and 4 numbers of 4 bytes.
            vertexArray = gl.GenVertexArray();
            gl.BindVertexArray(vertexArray);
            vertexBuffer = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
            // Each pointer refers to the buffer bound at this moment, so the binding must come
            // before. The offsets 0, 8 and 16 follow the order of the fields in Corner, whose size
            // of 32 bytes is the stride.
            gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Corner), (void*)0);
            gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Corner), (void*)8);
            gl.VertexAttribPointer(2, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Corner), (void*)16);
            for (uint i = 0; i < 3; i++) gl.EnableVertexAttribArray(i);

            // Each sprite consists of two triangles, which share two of its four corners.
            var indices = new int[SpriteCount * 6];
            for (var i = 0; i < SpriteCount; i++)
            {
                int[] quad = [0, 1, 2, 0, 2, 3];
                // Sprite 1 gets the indices 4, 5, 6, 4, 6, 7.
                for (var k = 0; k < 6; k++) indices[i * 6 + k] = i * 4 + quad[k];
            }
            // The vertex array remembers this binding, so it must be bound here, and Draw needn't
            // bind the indices again.
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
            fixed (int* first = indices)
                gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * 4), first, BufferUsageARB.StaticDraw);
        }

        public void Draw(Vector2[] positions)
        {
            for (var i = 0; i < SpriteCount; i++)
            {
                var position = positions[i];
                // The corners go round the square, so that 0 and 2 are the ends of the diagonal
                // which both triangles share.
                corners[i * 4] = new Corner(position, default, Vector4.One);
                corners[i * 4 + 1] = new Corner(position + new Vector2(SpriteSizePx, 0), Vector2.UnitX, Vector4.One);
                corners[i * 4 + 2] = new Corner(position + new Vector2(SpriteSizePx), Vector2.One, Vector4.One);
                corners[i * 4 + 3] = new Corner(position + new Vector2(0, SpriteSizePx), Vector2.UnitY, Vector4.One);
            }
            // The engine draws in the same context between calls, so the target, viewport,
            // buffers, program and texture are set anew each time. Blending is left as it is.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Viewport(0, 0, Offscreen.WidthPx, Offscreen.HeightPx);
            gl.Clear(ClearBufferMask.ColorBufferBit);
            gl.BindVertexArray(vertexArray);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
            // Uploads 40,000 corners of 32 bytes, 1,280,000 bytes a frame, in place of the
            // previous contents.
            fixed (Corner* first = corners)
                gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(corners.Length * sizeof(Corner)), first, BufferUsageARB.StreamDraw);
            gl.UseProgram(program);
            gl.ActiveTexture(TextureUnit.Texture0);
            gl.BindTexture(TextureTarget.Texture2D, texture);
            // With an index buffer bound, null means offset 0 in that buffer.
            gl.DrawElements(PrimitiveType.Triangles, SpriteCount * 6, DrawElementsType.UnsignedInt, null);
        }

        /// <summary>
        /// The order and types of these fields are the vertex format. A change here needs new
        /// offsets in the constructor.
        /// </summary>
        private readonly record struct Corner(Vector2 Position, Vector2 Uv, Vector4 Color);
    }
}
