using Lampwarren.Engine.Platform;
using Silk.NET.OpenGL;

namespace Lampwarren.Engine.Drawing;

// Sends the recorded passes and batches of a draw list to the graphics card.
public sealed unsafe partial class Renderer
{
    private uint vertexArray, vertexBuffer, indexBuffer;
    private DepthMode depthMode;

    private void MakeBuffers()
    {
        vertexArray = gl.GenVertexArray();
        gl.BindVertexArray(vertexArray);
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        // The arguments are the number of the attribute, its number of components, their type, and the offset in bytes.
        AddAttribute(0, 4, VertexAttribPointerType.Float, 0); // position and texture coordinate
        AddAttribute(1, 4, VertexAttribPointerType.Float, 16); // colour
        AddAttribute(2, 2, VertexAttribPointerType.Float, 32); // position within the sprite
        AddAttribute(3, 4, VertexAttribPointerType.UnsignedByte, 40, isNormalized: true); // colour painted over the shape
        AddAttribute(4, 4, VertexAttribPointerType.UnsignedByte, 44); // how to read the texture
    }

    private void AddAttribute(uint location, int count, VertexAttribPointerType type, nint offset, bool isNormalized = false)
    {
        gl.EnableVertexAttribArray(location);
        gl.VertexAttribPointer(location, count, type, isNormalized, (uint)sizeof(Vertex), (void*)offset);
    }

    private void DrawRecorded(DrawList list)
    {
        if (list.Passes.Length == 0) return;
        UploadTextures();
        FillBuffers(list.Vertices, list.Indices);
        foreach (ref readonly var pass in list.Passes) DrawRecorded(list, pass);
        list.Reset();
    }

    private void FillBuffers(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        fixed (Vertex* data = vertices)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertices.Length * sizeof(Vertex)), data, BufferUsageARB.StreamDraw);
        fixed (int* data = indices)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(int)), data, BufferUsageARB.StreamDraw);
    }

    private void DrawRecorded(DrawList list, in DrawList.Pass pass)
    {
        if (depthMode != DepthMode.Off) SetDepthMode(DepthMode.Off);
        BindTarget(pass);
        Program? program = null;
        bool? erases = null;
        foreach (ref readonly var batch in list.Batches.Slice(pass.FirstBatch, pass.BatchCount))
        {
            // Change only those settings that differ from the previous batch, because each change takes time.
            var neededProgram = GetProgram(batch.Shader, batch.ShaderFeatures);
            if (neededProgram != program)
            {
                program = neededProgram;
                gl.UseProgram(program.Handle);
                gl.Uniform4(program.ViewLocation, pass.ViewScaleAndOffset);
            }
            // When erasing, no new colour is added, so its factor is 0. Its alpha only removes what was drawn before.
            if (batch.IsErasing != erases)
            {
                erases = batch.IsErasing;
                gl.BlendFunc(batch.IsErasing ? BlendingFactor.Zero : BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
            }
            if (batch.Depth != depthMode) SetDepthMode(batch.Depth);
            if (batch.TextureOutsideSharedPages != null) Bind(TextureUnit.Texture0, batch.TextureOutsideSharedPages);
            if (batch.MaskNumber > 0) SetMask(program, list.Masks[batch.MaskNumber - 1]);
            if (batch.Shader != null) SetShaderValues(program, batch.Shader, list.GetShaderValues(batch), list.GetShaderTextures(batch));
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.IndexCount, DrawElementsType.UnsignedInt, (void*)(batch.FirstIndex * sizeof(int)));
            DrawCallCount++;
        }
    }

    private void BindTarget(in DrawList.Pass pass)
    {
        if (pass.Target is { } target)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, GetDeviceTexture(target).Framebuffer);
            gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
            gl.Disable(EnableCap.ScissorTest);
        }
        else
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            gl.Viewport(Screen.LeftMarginPx, Screen.BottomMarginPx, (uint)Screen.Width, (uint)Screen.Height);
            // The screen may have margins beside the game. Limit clearing to the game's part.
            gl.Scissor(Screen.LeftMarginPx, Screen.BottomMarginPx, (uint)Screen.Width, (uint)Screen.Height);
            gl.Enable(EnableCap.ScissorTest);
        }
        if (pass.ClearColor is not { } color) return;
        // Colours in the framebuffer are multiplied by their alpha.
        gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    private void SetDepthMode(DepthMode mode)
    {
        // Something such as darkness may cover the world. To save time, the things behind it are drawn only where the cover has holes:
        // 1. WriteHoles sets the whole depth buffer to 0 (near). Then the holes are drawn with the depth 1 (far).
        // 2. OnlyInHoles draws the things behind the cover with a depth between 0 and 1. So they are visible only inside the holes.
        depthMode = mode;
        if (mode == DepthMode.WriteHoles)
        {
            // Draw into the depth buffer only, always with the depth 1.
            gl.DepthFunc(DepthFunction.Always);
            gl.ColorMask(false, false, false, false);
            gl.DepthMask(true);
            gl.DepthRange(1.0, 1.0);
            gl.Enable(EnableCap.DepthTest);
            // Begin without any hole. Use the overload for doubles: the one for floats needs OpenGL 4.1.
            gl.ClearDepth(0.0);
            gl.Clear(ClearBufferMask.DepthBufferBit);
            return;
        }
        gl.DepthFunc(DepthFunction.Less);
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(false);
        gl.DepthRange(0.0, 1.0);
        if (mode == DepthMode.Off) gl.Disable(EnableCap.DepthTest);
        else gl.Enable(EnableCap.DepthTest);
    }

    private void SetMask(Program program, in DrawList.Mask mask)
    {
        gl.Uniform4(program.MaskXLocation, mask.ToMask.M11, mask.ToMask.M21, mask.ToMask.M31, mask.SharedPageIndex);
        gl.Uniform4(program.MaskYLocation, mask.ToMask.M12, mask.ToMask.M22, mask.ToMask.M32, 0);
        gl.Uniform4(program.MaskAreaOnPageLocation, mask.Uv);
    }

    private void SetShaderValues(Program program, Shader shader, ReadOnlySpan<Vector4> values, ReadOnlySpan<Texture> textures)
    {
        // "values" contains the numbers of all uniforms as vectors, and "textures" contains their textures. Both have the order of shader.Uniforms.
        int vectorIndex = 0, textureIndex = 0;
        for (var i = 0; i < shader.Uniforms.Length; i++)
        {
            var value = shader.Uniforms[i];
            var location = program.ShaderFileUniformLocations[i];
            if (value.IsTexture)
            {
                // Units 0 and 1 belong to the standalone texture and to the shared pages, so the shader's own textures begin at 2.
                Bind(TextureUnit.Texture2 + textureIndex, textures[textureIndex]);
                gl.Uniform1(location, 2 + textureIndex++);
                continue;
            }
            var vectors = values.Slice(vectorIndex, value.Count);
            vectorIndex += value.Count;
            switch (value.Type)
            {
                case "float":
                    gl.Uniform1(location, vectors[0].X);
                    break;
                case "vec2":
                    gl.Uniform2(location, vectors[0].X, vectors[0].Y);
                    break;
                case "vec3":
                    gl.Uniform3(location, vectors[0].X, vectors[0].Y, vectors[0].Z);
                    break;
                default:
                    fixed (Vector4* first = vectors) gl.Uniform4(location, (uint)value.Count, (float*)first);
                    break;
            }
        }
    }
}
